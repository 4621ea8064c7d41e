#include "engine/data/Content.h"

#include <algorithm>
#include <fstream>
#include <numeric>
#include <sstream>

#include "engine/data/Describe.h"
#include "engine/data/Lowered.h"
#include "engine/data/Reader.h"

namespace engine {
namespace {

const AssetFilesBase* firstAssetFiles = nullptr;

std::vector<std::filesystem::path> filesBelow(const std::filesystem::path& folder,
                                              std::string_view ending) {
  std::vector<std::filesystem::path> files;
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
    if (entry.is_regular_file() && entry.path().extension() == ending)
      files.push_back(entry.path());
  }
  std::sort(files.begin(), files.end());
  return files;
}

std::string pathBelow(const std::filesystem::path& folder, const std::filesystem::path& file) {
  return file.lexically_relative(folder).replace_extension().generic_string();
}

std::optional<Color> readHexColor(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return std::nullopt;
  std::uint32_t number = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), number, 16);
  if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
  if (text.size() == 7) number = number << 8 | 0xff;
  const auto part = [&](int shift) { return static_cast<float>(number >> shift & 0xff) / 255; };
  return Color{part(24), part(16), part(8), part(0)};
}

// How many letters were left out, added or mistaken. Capitals, dashes and folders don't count.
std::size_t slipsBetween(std::string_view one, std::string_view other) {
  const auto heard = [](std::string_view name) {
    std::string letters;
    for (const char letter : name.substr(name.rfind('/') + 1)) {
      if (letter != '-' && letter != '_') letters += lowered(letter);
    }
    return letters;
  };
  const std::string a = heard(one), b = heard(other);
  std::vector<std::size_t> slips(b.size() + 1);  // up to each letter of b
  std::iota(slips.begin(), slips.end(), 0);
  for (std::size_t i = 0; i < a.size(); ++i) {
    std::size_t before = std::exchange(slips[0], i + 1);
    for (std::size_t j = 0; j < b.size(); ++j) {
      const std::size_t mistaken = before + (a[i] != b[j]);
      before = slips[j + 1];
      slips[j + 1] = std::min({mistaken, before + 1, slips[j] + 1});
    }
  }
  return slips.back();
}

}  // namespace

AssetFilesBase::AssetFilesBase(std::string_view folder, std::string_view ending, Make make)
    : next(firstAssetFiles), folder(folder), ending(ending), make(make) {
  firstAssetFiles = this;
}

const AssetFilesBase* AssetFilesBase::first() { return firstAssetFiles; }

Content::Content(std::filesystem::path folder) : _folder(std::move(folder)) {}
Content::~Content() = default;

void Content::load() {
  std::string mistakes;
  readPalette();
  readAssetFiles(mistakes);
  readDefinitions(mistakes);
  if (!mistakes.empty()) throw ContentError(mistakes.substr(0, mistakes.size() - 1));
}

void Content::readPalette() {
  const std::filesystem::path file = _folder / "palette.json";
  if (!std::filesystem::exists(file)) return;
  const Document document("palette.json", read(file));
  const Value colors = document.root();
  for (std::size_t i = 0; i < colors.size(); ++i) {
    const std::optional<Color> color = readHexColor(colors.at(i).asText());
    if (!color) colors.at(i).fail("expected a colour such as \"#1d1b2e\"");
    _palette[std::string(colors.keyAt(i))] = *color;
  }
}

void Content::readAssetFiles(std::string& mistakes) {
  for (const AssetFilesBase* kind = AssetFilesBase::first(); kind; kind = kind->next) {
    const std::filesystem::path folder = _folder / kind->folder;
    for (const std::filesystem::path& file : filesBelow(folder, kind->ending)) {
      try {
        add(kind->make(file), pathBelow(folder, file));
      } catch (const std::exception& error) {
        mistakes += std::string(error.what()) + "\n";
      }
    }
  }
}

namespace {

// An asset that was made and is still to be filled.
struct Unread {
  const Type* type;
  Asset* asset;
  void* object;
  Value from;
  Value like;  // the name of the asset that it is a changed copy of
};

void fill(const Unread& one, const std::vector<Unread>& all, Reader& reader) {
  std::vector<const Unread*> line = {&one};
  while (const Value like = line.back()->like) {
    const auto model = std::find_if(all.begin(), all.end(), [&](const Unread& other) {
      return other.type == one.type && other.asset->name() == like.asText();
    });
    if (model == all.end()) like.fail("there is no " + one.type->name + " of this name");
    if (line.size() > all.size()) like.fail("these are all like one another");
    line.push_back(&*model);
  }
  one.type->read(line.back()->from, one.object, reader);
  for (auto next = line.rbegin() + 1; next != line.rend(); ++next) {
    one.type->change((*next)->from, one.object, reader);
  }
  // Some checks look at the text in the file, too. `read` has given them only the first model's.
  if (one.like) reader.checkLater(*one.type, one.object, one.from);
}

}  // namespace

// All assets are made before the first one is filled, so they can refer to each other freely.
void Content::readDefinitions(std::string& mistakes) {
  std::vector<Unread> unread;
  const auto trying = [&](auto&& action) {
    try {
      action();
    } catch (const std::exception& error) {
      mistakes += std::string(error.what()) + "\n";
    }
  };

  for (const std::filesystem::path& file : filesBelow(_folder / "definitions", ".json")) {
    trying([&] {
      const std::string name = "definitions/" + pathBelow(_folder / "definitions", file) + ".json";
      _documents.push_back(std::make_unique<Document>(name, read(file)));
      const Value assets = _documents.back()->root();
      for (std::size_t i = 0; i < assets.size(); ++i) {
        const Value asset = assets.at(i);
        trying([&] {
          const Value like = asset.find("like");
          if (asset.size() != (like ? 2 : 1)) {
            asset.fail("expected one class: { \"Class\": { ... } }");
          }
          const std::size_t place = asset.keyAt(0) == "like" && like ? 1 : 0;
          const Type& type = Type::named(asset.keyAt(place), asset);
          if (!type.isA(typeOf<Asset>()) || !type.make) asset.fail(type.name + " is no definition");
          void* object = type.make();
          auto* made = static_cast<Asset*>(type.as(typeOf<Asset>(), object));
          try {
            add(std::unique_ptr<Asset>(made), std::string(assets.keyAt(i)));
          } catch (const ContentError& error) {
            asset.fail(error.what());
          }
          unread.push_back({&type, made, object, asset.at(place), like});
        });
      }
    });
  }

  std::vector<Reader> readers;  // of those that are whole
  for (const Unread& one : unread) {
    trying([&] {
      Reader reader(*this);
      reader.owner = one.type->name + "/" + one.asset->name();
      fill(one, unread, reader);
      readers.push_back(std::move(reader));
    });
  }
  for (Reader& reader : readers) trying([&] { reader.resolveAll(); });
}

void Content::add(std::unique_ptr<Asset> asset, std::string name) const {
  const Asset& added = *asset;
  std::vector<const Asset*>& sameName = _byName[name];
  for (const Asset* other : sameName) {
    if (typeid(*other) == typeid(added)) {
      throw ContentError("there are two " + readableName(typeid(added)) + " \"" + name + "\"");
    }
  }
  asset->_name = std::move(name);
  sameName.push_back(asset.get());
  _assets.push_back(std::move(asset));
}

void Content::failUnknown(const Value& where, std::string_view kind, IsMeant isMeant) const {
  const std::string name(where.asText());
  std::string alike;
  const std::size_t length = name.size() - (name.rfind('/') + 1);
  std::size_t fewest = std::max<std::size_t>(1, length / 4) + 1;  // slips
  for (const auto& asset : _assets) {
    const std::size_t slips = slipsBetween(name, asset->name());
    if (slips >= fewest || !isMeant(*asset)) continue;
    fewest = slips;
    alike = ", but \"" + asset->name() + "\"";
  }
  where.fail("there is no " + std::string(kind) + " \"" + name + "\"" + alike);
}

const Asset* Content::findInPlace(const Value& where) const {
  const auto found = _inPlace.find(where.id());
  return found == _inPlace.end() ? nullptr : found->second;
}

void Content::addInPlace(const void* place, std::unique_ptr<Asset> asset, std::string name) const {
  _inPlace[place] = asset.get();
  add(std::move(asset), std::move(name));
}

std::string Content::read(const std::filesystem::path& file) const {
  std::ifstream stream(file, std::ios::binary);
  std::ostringstream text;
  text << stream.rdbuf();
  if (!stream) throw ContentError("cannot read " + file.lexically_relative(_folder).string());
  return std::move(text).str();
}

std::optional<std::string> Content::text(std::string_view path) const {
  if (const auto found = _texts.find(path); found != _texts.end()) return found->second;
  const std::filesystem::path file = _folder / (std::string(path) + ".txt");
  if (!std::filesystem::exists(file)) return std::nullopt;
  return read(file);
}

void Content::setText(const std::string& path, std::string text) { _texts[path] = std::move(text); }

std::shared_ptr<const Document> Content::readScene(std::string_view name) const {
  const std::string path = "scenes/" + std::string(name) + ".json";
  std::shared_ptr<const Document>& scene = _scenes[path];
  if (!scene) scene = std::make_shared<Document>(path, read(_folder / path));
  return scene;
}

void Content::addScene(std::string_view name, std::string text) {
  const std::string path = "scenes/" + std::string(name) + ".json";
  _scenes[path] = std::make_shared<Document>(path, std::move(text));
}

std::vector<std::string> Content::sceneNames() const {
  std::vector<std::string> names;
  for (const auto& file : filesBelow(_folder / "scenes", ".json")) {
    names.push_back(pathBelow(_folder / "scenes", file));
  }
  return names;
}

Color Content::color(std::string_view name, const Value& where) const {
  const std::optional<Color> color = findColor(name);
  if (!color) where.fail("there is no colour \"" + std::string(name) + "\"");
  return *color;
}

std::optional<Color> Content::findColor(std::string_view name) const {
  const auto found = _palette.find(std::string(name));
  return found == _palette.end() ? readHexColor(name) : found->second;
}

}  // namespace engine
