#pragma once

#include <string_view>
#include <vector>

#include "engine/data/Describe.h"
#include "engine/data/Enum.h"

namespace engine {

class Font;

ENGINE_ENUM(TextStyle, int, body, title)

// The fonts that serve a language. Its name is the language's short one, such as "JA"; "Other"
// serves all that have none of their own. A letter comes from the first font that has it.
class LanguageFonts final : public Asset {
 public:
  static void describe(Describe<LanguageFonts>&);

  const std::vector<const Font*>& of(TextStyle style) const {
    return style == TextStyle::title ? _title : _body;
  }

  // Those of the language that texts are shown in. Changing it lays all texts out anew.
  static const LanguageFonts& current();
  static void setLanguage(std::string_view shortName);
  static int changes();  // how often the language was set

 private:
  void check(const Value& where) const;

  std::vector<const Font*> _title;
  std::vector<const Font*> _body;
};

}  // namespace engine
