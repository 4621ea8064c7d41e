#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/data/Asset.h"
#include "engine/data/Math.h"
#include "engine/data/Value.h"

namespace engine {

// Lets a map with texts as keys be asked by a view.
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};

// All that is authored, read from the content folder.
//   definitions/*.json   { "Launch": { "ControlActionDefinition": { ... } }, ... }
//   templates/*.json     scene objects to make copies of
//   scenes/*.json        read when they are loaded
//   palette.json         names of colours
// and the files of every kind that a room has registered with AssetFiles.
class Content {
 public:
  explicit Content(std::filesystem::path folder);
  ~Content();

  // Reads every asset. Throws one ContentError that lists all mistakes found.
  void load();

  // The asset of that class and name, or none.
  template <class T>
  const T* find(std::string_view name) const {
    const auto found = _byName.find(name);
    if (found == _byName.end()) return nullptr;
    for (const Asset* asset : found->second) {
      if (const auto* match = dynamic_cast<const T*>(asset)) return match;
    }
    return nullptr;
  }

  // Every asset of a class, in the order of their files.
  template <class T>
  std::vector<const T*> all() const {
    Members& members = _byClass[typeid(T)];
    for (; members.seen < _assets.size(); ++members.seen) {
      const Asset* asset = _assets[members.seen].get();
      if (dynamic_cast<const T*>(asset)) members.assets.push_back(asset);
    }
    std::vector<const T*> found;
    found.reserve(members.assets.size());
    for (const Asset* asset : members.assets) found.push_back(static_cast<const T*>(asset));
    return found;
  }

  // Fails at `where`, which names an asset that there isn't, and tells one of a similar name.
  using IsMeant = bool (*)(const Asset&);
  [[noreturn]] void failUnknown(const Value& where, std::string_view kind, IsMeant) const;

  // Assets that are written where they are used. Those of a scene or template are added when it is
  // first read. They stay when the scene goes, since something that outlives it may still use them.
  const Asset* findInPlace(const Value& where) const;
  void addInPlace(const void* place, std::unique_ptr<Asset> asset, std::string name) const;

  // A text file by its path without ending ("strings/EN/Game"); none when there is no such file.
  std::optional<std::string> text(std::string_view path) const;
  void setText(const std::string& path, std::string text);  // in place of the file's

  std::shared_ptr<const Document> readScene(std::string_view name) const;
  std::vector<std::string> sceneNames() const;
  void addScene(std::string_view name, std::string text);  // one without a file

  // A colour by its name in the palette or as "#1d1b2e".
  Color color(std::string_view name, const Value& where) const;
  std::optional<Color> findColor(std::string_view name) const;
  const std::filesystem::path& folder() const { return _folder; }

 private:
  struct Members {         // of a class
    std::size_t seen = 0;  // how many assets were asked whether they are of it
    std::vector<const Asset*> assets;
  };

  void readPalette();
  void readDefinitions(std::string& mistakes);
  void readAssetFiles(std::string& mistakes);
  void add(std::unique_ptr<Asset> asset, std::string name) const;
  std::string read(const std::filesystem::path& file) const;

  std::filesystem::path _folder;
  mutable std::vector<std::unique_ptr<Asset>> _assets;
  mutable std::unordered_map<std::string, std::vector<const Asset*>, TextHash, std::equal_to<>>
      _byName;
  mutable std::unordered_map<std::type_index, Members> _byClass;
  mutable std::unordered_map<const void*, const Asset*> _inPlace;  // by the id of their place
  mutable std::unordered_map<std::string, std::shared_ptr<const Document>> _scenes;
  std::unordered_map<std::string, Color> _palette;
  std::unordered_map<std::string, std::string, TextHash, std::equal_to<>> _texts;  // without files
  std::vector<std::unique_ptr<Document>> _documents;
};

// A kind of asset with a file each: `static const engine::AssetFiles<Picture> files{"art",
// ".svg"};` The name is the path below that folder, without the ending. The class is made from the
// whole path of the file and should read it only when it is first used.
class AssetFilesBase {
 public:
  using Make = std::unique_ptr<Asset> (*)(const std::filesystem::path&);
  AssetFilesBase(std::string_view folder, std::string_view ending, Make make);

  static const AssetFilesBase* first();
  const AssetFilesBase* next;
  std::string_view folder;
  std::string_view ending;
  Make make;
};

template <class T>
struct AssetFiles : AssetFilesBase {
  AssetFiles(std::string_view folder, std::string_view ending)
      : AssetFilesBase(folder, ending,
                       [](const std::filesystem::path& file) -> std::unique_ptr<Asset> {
                         return std::make_unique<T>(file);
                       }) {}
};

}  // namespace engine
