/*
 * Parses a JSON text into a tree of nodes and reads values from it, with errors that name the file
 * and the line. The parser reports each value to Builder, which stacks the finished ones and, when
 * a list or an object closes, moves its members from the stack into the document's storage. A
 * Value is then just a pointer to a node and one to the document. Texts and keys are views into
 * the document's own text, which the parser unescapes in place, so that text must neither change
 * nor move afterwards.
 */
#include "engine/data/Value.h"

// Has to stand before the RapidJSON headers, which look at it when they are included.
#define RAPIDJSON_HAS_STDSTRING 1
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include <deque>

namespace engine {

struct Value::Node {
  Kind kind = Kind::Null;
  bool isTrue = false;
  std::uint32_t offset = 0;  // in the file's text
  std::uint32_t count = 0;
  double number = 0;
  std::string_view text;
  const Node* children = nullptr;          // count of them, side by side
  const std::string_view* keys = nullptr;  // of an object, beside its children
};

// Deques, because growing at the end leaves the vectors inside them where they are: nodes point
// straight at the data of those vectors.
struct Document::Storage {
  std::deque<std::vector<Value::Node>> nodes;
  std::deque<std::vector<std::string_view>> keys;
  Value::Node root;
};

// Receives the parser's events and lays the tree out bottom up.
struct Document::Builder {
  using Kind = Value::Kind;
  using Node = Value::Node;

  Document& document;
  rapidjson::InsituStringStream& stream;
  std::vector<Node> open;              // finished values whose list or object is still open
  std::vector<std::string_view> keys;  // of the open objects
  std::string mistake;
  std::size_t mistakeAt = 0;

  std::uint32_t here() const { return static_cast<std::uint32_t>(stream.Tell()); }
  bool add(Node node) {
    // Lists and objects bring the place where they opened; a value that comes with 0 takes the
    // parser's position.
    if (!node.offset) node.offset = here();
    open.push_back(node);
    return true;
  }
  bool addNumber(double number) { return add({.kind = Kind::Number, .number = number}); }

  bool Null() { return add({}); }
  bool Bool(bool value) { return add({.kind = Kind::Bool, .isTrue = value}); }
  bool Int(int value) { return addNumber(value); }
  bool Uint(unsigned value) { return addNumber(value); }
  // A double holds all whole numbers only up to 2^53: 9007199254740993 becomes 9007199254740992.
  bool Int64(std::int64_t value) { return addNumber(static_cast<double>(value)); }
  bool Uint64(std::uint64_t value) { return addNumber(static_cast<double>(value)); }
  bool Double(double value) { return addNumber(value); }
  // Called only when the parser is told to hand over numbers as text, which the rules in the
  // constructor do not do.
  bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
  bool String(const char* text, rapidjson::SizeType length, bool) {
    return add({.kind = Kind::Text, .text = {text, length}});
  }

  std::vector<std::uint32_t> starts;
  bool StartObject() {
    starts.push_back(here());
    return true;
  }
  bool StartArray() { return StartObject(); }
  bool Key(const char* text, rapidjson::SizeType length, bool) {
    keys.emplace_back(text, length);
    return true;
  }

  // Folds the last `count` finished values into one. For {"a": [1, 2]} the stack holds 1 and 2,
  // then only the list, then only the object. An empty one stores nothing and keeps its null
  // pointers.
  bool close(Kind kind, std::size_t count) {
    Node node{.kind = kind, .offset = starts.back(), .count = static_cast<std::uint32_t>(count)};
    starts.pop_back();
    if (count) {
      document._storage->nodes.emplace_back(open.end() - count, open.end());
      open.resize(open.size() - count);
      node.children = document._storage->nodes.back().data();
    }
    return add(node);
  }
  bool EndArray(rapidjson::SizeType count) { return close(Kind::List, count); }
  bool EndObject(rapidjson::SizeType count) {
    const std::uint32_t start = starts.back();
    if (count) {
      // Inner objects have taken their keys off already, so the last `count` are this object's
      // own.
      document._storage->keys.emplace_back(keys.end() - count, keys.end());
      keys.resize(keys.size() - count);
      // False stops the parser; the constructor then finds the reason in `mistake`.
      if (!areDistinct(document._storage->keys.back(), start)) return false;
    }
    close(Kind::Object, count);
    // close() has just pushed the object, so it is the last open value.
    if (count) open.back().keys = document._storage->keys.back().data();
    return true;
  }

  bool areDistinct(const std::vector<std::string_view>& names, std::size_t start) {
    for (std::size_t i = 1; i < names.size(); ++i) {
      for (std::size_t j = 0; j < i; ++j) {
        if (names[i] != names[j]) continue;
        mistake = "\"" + std::string(names[i]) + "\" stands twice";
        // Keys carry no position of their own, so the error names the line where the object opens.
        mistakeAt = start;
        return false;
      }
    }
    return true;
  }
};

Document::Document(std::string name, std::string text)
    : _name(std::move(name)), _text(std::move(text)), _storage(std::make_unique<Storage>()) {
  // Texts are unescaped in place, which can write line ends of their own: find the real ones now.
  for (std::size_t i = _text.find('\n'); i != std::string::npos; i = _text.find('\n', i + 1)) {
    _lineEnds.push_back(i);
  }
  rapidjson::InsituStringStream stream(_text.data());
  Builder builder{*this, stream, {}, {}, {}, 0, {}};
  rapidjson::Reader reader;
  // Iterative parsing keeps deep nesting off the call stack, and text that is not valid UTF-8 is
  // an error.
  constexpr unsigned rules = rapidjson::kParseInsituFlag | rapidjson::kParseValidateEncodingFlag |
                             rapidjson::kParseIterativeFlag;
  const rapidjson::ParseResult result = reader.Parse<rules>(stream, builder);
  // Asked first: an event that returns false also makes the parser report an error, but only that
  // it was stopped.
  if (!builder.mistake.empty()) {
    throw ContentError(_name + ":" + std::to_string(lineOf(builder.mistakeAt)) + ": " +
                       builder.mistake);
  }
  if (result.IsError()) {
    throw ContentError(_name + ":" + std::to_string(lineOf(result.Offset())) + ": " +
                       rapidjson::GetParseError_En(result.Code()));
  }
  // A successful parse leaves exactly one value on the stack; an empty text has already failed
  // above.
  _storage->root = builder.open.front();
}

Document::~Document() = default;

Value Document::root() const { return Value(&_storage->root, this); }

int Document::lineOf(std::size_t offset) const {
  const auto next = std::lower_bound(_lineEnds.begin(), _lineEnds.end(), offset);
  return 1 + static_cast<int>(next - _lineEnds.begin());
}

// A value that find() did not find has no node and counts as Null, so the checks below fail with a
// message before they touch the node.
Value::Kind Value::kind() const { return _node ? _node->kind : Kind::Null; }

void Value::expect(Kind kind) const {
  // In the order of Kind, which is the index.
  static constexpr std::string_view names[] = {"nothing", "true or false", "a number",
                                               "a text",  "a list",        "an object"};
  if (this->kind() == kind) return;
  fail("expected " + std::string(names[static_cast<int>(kind)]) + ", found " +
       std::string(names[static_cast<int>(this->kind())]));
}

bool Value::asBool() const {
  expect(Kind::Bool);
  return _node->isTrue;
}

double Value::asNumber() const {
  expect(Kind::Number);
  return _node->number;
}

std::string_view Value::asText() const {
  expect(Kind::Text);
  return _node->text;
}

std::size_t Value::size() const {
  if (kind() != Kind::Object) expect(Kind::List);
  return _node->count;
}

// The index is not checked: it has to be below size(), of a list or an object.
Value Value::at(std::size_t index) const { return Value(_node->children + index, _document); }

std::string_view Value::keyAt(std::size_t index) const {
  expect(Kind::Object);
  return _node->keys[index];
}

Value Value::find(std::string_view key) const {
  expect(Kind::Object);
  for (std::size_t i = 0; i < _node->count; ++i) {
    if (_node->keys[i] == key) return at(i);
  }
  // This one knows no document, so an error raised on it says "content" for the place. To name the
  // line, fail on the object that was searched.
  return {};
}

std::string Value::place() const {
  if (!_document) return "content";
  return _document->_name + ":" + std::to_string(_document->lineOf(_node->offset));
}

const std::string& Value::file() const { return _document->_name; }

void Value::fail(const std::string& what) const { throw ContentError(place() + ": " + what); }

}  // namespace engine
