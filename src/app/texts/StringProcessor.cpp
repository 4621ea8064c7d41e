#include "app/texts/StringProcessor.h"

#include <array>
#include <charconv>
#include <ctime>

#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"

namespace N_game {
namespace {

constexpr std::string_view actionMark = "##";
constexpr std::string_view deviceMark = "$$$";

E_Device takeDevice(std::string& text) {
  E_Device device = Control::getLastActiveDevice();
  if (!text.starts_with(deviceMark)) return device;
  const std::string name = text.substr(deviceMark.size(), 3);
  if (name == "KBM") device = E_Device::KeyboardMouse;
  if (name == "CON") device = E_Device::Controller;
  if (name == "TCH") device = E_Device::Touch;
  text.erase(0, deviceMark.size() + 3);
  return device;
}

}  // namespace

std::string StringProcessor::process(std::string text) {
  const E_Device device = takeDevice(text);
  std::size_t start = 0;
  while ((start = text.find(actionMark, start)) != std::string::npos) {
    const std::size_t name = start + actionMark.size();
    const std::size_t nameEnd = text.find(actionMark, name);
    if (nameEnd == std::string::npos) break;
    const std::size_t end = nameEnd + actionMark.size();
    const std::string glyph =
        Control::getDeviceActionGlyph(device, text.substr(name, nameEnd - name));
    if (glyph.empty()) {
      start = end;
    } else {
      text.replace(start, end - start, glyph);
      start += glyph.size();
    }
  }
  return text;
}

std::string StringProcessor::fill(std::string text, std::string_view value, std::string_view mark) {
  for (std::size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += value.size()) {
    text.replace(at, mark.size(), value);
  }
  return text;
}

void StringProcessor::fillNext(std::string& text, std::string_view value) {
  const std::size_t place = text.find('^');
  if (place != std::string::npos) text.replace(place, 1, value);
}

std::string StringProcessor::grouped(std::int64_t number) {
  std::string text = std::to_string(number);
  const std::string mark = sceneText("p_thousands");
  const int firstDigit = number < 0 ? 1 : 0;
  for (int at = static_cast<int>(text.size()) - 3; at > firstDigit; at -= 3) text.insert(at, mark);
  return text;
}

std::string StringProcessor::withColon(const std::string& name) {
  return name + sceneText("p_colon");
}

std::string StringProcessor::moment(engine::LocalTime time) {
  const std::time_t seconds =
      std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count();
  std::tm parts{};
  gmtime_r(&seconds, &parts);  // the time is local already
  const std::string pattern = sceneText("p_moment");
  std::array<char, 64> text;
  return {text.data(), std::strftime(text.data(), text.size(), pattern.c_str(), &parts)};
}

std::string StringProcessor::clockTime(std::uint32_t seconds) {
  char text[16];
  std::snprintf(text, sizeof(text), "%02u:%02u:%02u", seconds / 3600 % 24, seconds / 60 % 60,
                seconds % 60);
  return text;
}

std::string StringProcessor::decimal(float number, std::optional<int> places) {
  constexpr auto fixed = std::chars_format::fixed;
  std::array<char, 64> text;
  const auto end = places ? std::to_chars(text.begin(), text.end(), number, fixed, *places).ptr
                          : std::to_chars(text.begin(), text.end(), number, fixed).ptr;
  return fill({text.begin(), end}, sceneText("p_decimal"), ".");
}

}  // namespace N_game
