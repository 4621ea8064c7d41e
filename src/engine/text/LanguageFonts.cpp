#include "engine/text/LanguageFonts.h"

#include "engine/objects/Engine.h"
#include "engine/text/Font.h"

namespace engine {

static const Registered<LanguageFonts> registered{"LanguageFonts"};

static std::string language;
static int languageChanges = 0;

void LanguageFonts::describe(Describe<LanguageFonts>& type) {
  type.base<Asset>()
      .required("title", &LanguageFonts::_title)
      .required("body", &LanguageFonts::_body)
      .check<&LanguageFonts::check>();
}

void LanguageFonts::check(const Value& where) const {
  for (const auto* fonts : {&_title, &_body}) {
    if (fonts->empty() || std::count(fonts->begin(), fonts->end(), nullptr)) {
      where.fail("each style needs fonts");
    }
  }
}

const LanguageFonts& LanguageFonts::current() {
  const Content& content = engine::current().content();
  if (const auto* own = content.find<LanguageFonts>(language)) return *own;
  if (const auto* other = content.find<LanguageFonts>("Other")) return *other;
  // Content made for a test may have none: its texts are boxes.
  static const Font box;
  static LanguageFonts boxes;
  boxes._title = boxes._body = {&box};
  return boxes;
}

void LanguageFonts::setLanguage(std::string_view shortName) {
  if (language == shortName) return;
  language = shortName;
  ++languageChanges;
}

int LanguageFonts::changes() { return languageChanges; }

}  // namespace engine
