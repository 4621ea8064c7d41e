#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A mistake in content: names the file, the line and what is wrong.
class ContentError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class Document;

// One place in a content file. Cheap to copy; valid as long as its document.
class Value {
 public:
  enum class Kind { Null, Bool, Number, Text, List, Object };

  Value() = default;

  Kind kind() const;
  bool isNull() const { return kind() == Kind::Null; }
  explicit operator bool() const { return _node != nullptr; }  // false when find() found nothing

  // Each fails with the file and the place when the value is of another kind.
  bool asBool() const;
  double asNumber() const;
  std::string_view asText() const;

  std::size_t size() const;  // of a list or an object
  Value at(std::size_t index) const;
  std::string_view keyAt(std::size_t index) const;
  Value find(std::string_view key) const;

  [[noreturn]] void fail(const std::string& what) const;
  std::string place() const;                // "scenes/title.json:12"
  const std::string& file() const;          // "scenes/title.json"
  const void* id() const { return _node; }  // of this very place, as long as its document lives

 private:
  friend class Document;
  struct Node;
  Value(const Node* node, const Document* document) : _node(node), _document(document) {}
  void expect(Kind kind) const;

  const Node* _node = nullptr;
  const Document* _document = nullptr;
};

// A content file, read whole. A key that stands twice in an object is a mistake.
class Document {
 public:
  Document(std::string name, std::string text);
  ~Document();
  Document(const Document&) = delete;
  Document& operator=(const Document&) = delete;

  Value root() const;
  const std::string& name() const { return _name; }

 private:
  friend class Value;
  struct Builder;
  struct Storage;

  int lineOf(std::size_t offset) const;

  std::string _name;
  std::string _text;
  std::vector<std::size_t> _lineEnds;
  std::unique_ptr<Storage> _storage;
};

}  // namespace engine
