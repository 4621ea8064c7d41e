#include "save/FilledSave.h"

#include "save/SavedAsText.h"

using flatbuffers::BaseType;
using Parts = std::map<std::string, std::string>;

namespace {

class Filler {
 public:
  explicit Filler(const Parts& parts) : _parts(parts) {}

  std::string table(const flatbuffers::StructDef& table) {
    std::string text;
    for (const flatbuffers::FieldDef* field : table.fields.vec) {
      const std::string* part = find(table.name + "." + field->name);
      if (!part) part = find(field->name);
      const bool isCount = part && part->starts_with('*');
      const std::string filled = value(field->value.type, isCount ? part : nullptr);
      if (part && part->empty()) continue;  // the others keep their numbers
      text += (text.empty() ? "\"" : ", \"") + field->name + "\": ";
      text += part && !isCount ? *part : filled;
    }
    return "{" + text + "}";
  }

 private:
  const std::string* find(const std::string& name) const {
    const auto part = _parts.find(name);
    return part == _parts.end() ? nullptr : &part->second;
  }

  std::string value(const flatbuffers::Type& type, const std::string* count) {
    const std::string number = std::to_string(++_count);
    switch (type.base_type) {
      case BaseType::BASE_TYPE_BOOL:
        return "true";
      case BaseType::BASE_TYPE_FLOAT:
        return number + ".5";
      case BaseType::BASE_TYPE_STRING:
        return "\"text " + number + "\"";
      case BaseType::BASE_TYPE_STRUCT:
        return table(*type.struct_def);
      case BaseType::BASE_TYPE_VECTOR:
        return list(type.VectorType(), count ? std::stoi(count->substr(1)) : 2);
      default:
        return type.enum_def ? "1" : number;
    }
  }

  std::string list(const flatbuffers::Type& type, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += (i ? ", " : "") + value(type, nullptr);
    return "[" + text + "]";
  }

  const Parts& _parts;
  int _count = 0;
};

}  // namespace

std::string filledTable(const std::string& table, const Parts& parts) {
  return Filler(parts).table(*saveSchema().LookupStruct("N_saveData." + table));
}
