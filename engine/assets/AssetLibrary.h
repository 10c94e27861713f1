#pragma once

// Owns assets and knows them by path. `Global<AssetLibrary>()` stands behind `Assets`; each open bundle has one too.

#include <unordered_map>
#include <unordered_set>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonReader.h"

namespace Orvane {

class AssetLibrary : public Referable {
public:
    /// A parsed file, with the reader on its first token.
    struct Document {
        std::string File;  // as messages name it
        JsonReader Reader;
    };

    /// That of what ships with the game.
    AssetLibrary();
    /// That of a bundle. `label` stands before the names of its files in messages.
    AssetLibrary(std::string label, std::unique_ptr<IAssetFiles> files);
    ~AssetLibrary();

    Asset* Load(std::string_view path);
    std::shared_ptr<const AssetRequest> LoadAsync(std::string_view path, int priority);
    std::vector<std::string> PathsBelow(std::string_view folder) const;
    std::vector<Asset*> Loaded() const;

    Asset& Own(std::unique_ptr<Asset> asset, std::string_view path);
    bool Unload(const Asset& asset);
    /// Its assets live on in the other library, where no path leads to them.
    void Bequeath(AssetLibrary& heir);
    /// The lives of its assets end. The other library keeps what is left of them, for plain pointers to lead to.
    void Retire(AssetLibrary& keeper);

    void AddFileKind(std::string_view extension, Assets::FileLoader loader);
    void AddFiles(std::unique_ptr<IAssetFiles> files) { _sources.insert(_sources.begin() + 1, std::move(files)); }
    void DropFolders() { _sources.resize(1); }
    void AddFile(std::string_view name, std::string content);

    /// For a reference in one of its files. A bundle's may also lead to what ships, or into another open bundle.
    Asset* LoadReferred(std::string_view path);
    /// Whether `LoadReferred` would find a file or an asset there, sound or broken. Loads nothing.
    bool Knows(std::string_view path);
    /// For an asset that is written in place of a reference. A template cannot be: it could hold itself. None if it
    /// lacks what it needs, which is logged.
    Asset* ReadInPlace(JsonReader& reader, const std::string& file, const std::type_info& wanted);
    /// None if it is missing, or broken, which is logged. It is looked for as references are.
    std::optional<Document> OpenDocument(std::string_view path);

private:
    struct File {
        std::string Name;
        std::string Bytes;
    };

    struct Request {
        std::string Path;
        int Priority;
        std::shared_ptr<AssetRequest> State;
    };

    struct Unfinished {
        Ref<Asset> Thing;
        std::string File;
    };

    std::vector<AssetLibrary*> SearchOrder();
    std::optional<File> FindFile(const std::string& path) const;
    std::optional<Document> Parse(const File& file);
    Asset* LoadFile(File file, std::string_view path);
    /// Null if it lacks what it needs.
    Asset* ReadAsset(JsonReader& reader, const std::string& file, std::string_view path, const TypeInfo* usualType);
    Asset& Keep(std::unique_ptr<Asset> asset, std::string_view path);

    /// `OnLoaded` waits until all that is being read has been read, since assets may refer to each other in circles.
    void WhileReading(Callback<void> read);
    int ChainLength() const;
    void Finish(const Asset* asset);
    void ServeRequests();

    std::string _label;
    std::vector<std::unique_ptr<IAssetFiles>> _sources;  // those in memory first
    std::unordered_map<std::string, Assets::FileLoader> _fileKinds;
    std::vector<Ref<AssetLibrary>> _bundles;

    std::vector<std::unique_ptr<Asset>> _assets;
    std::vector<std::unique_ptr<Asset>> _retired;
    std::map<std::string, Asset*, std::less<>> _byPath;  // null for a broken file, which is reported once
    std::unordered_set<int> _referredTo;

    int _readingDepth = 0;
    std::vector<Unfinished> _unfinished;
    std::vector<Request> _requests;
};

}  // namespace Orvane
