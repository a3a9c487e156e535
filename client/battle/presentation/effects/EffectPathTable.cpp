/*
 * Keeps the paths of effect data files by group, and reads and writes them as one binary file.
 * AddFiles() fills the table from a folder, save() writes it through sync(), and load() brings it
 * back the same way. The loader class tells the shared load and save functions which table they
 * handle.
 */
#include "client/battle/presentation/effects/EffectPathTable.h"

#include <algorithm>

#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "data/loading/LoaderBase.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// Clients only read the file: nothing makes the table from sources of its own.
class EffectPathTableLoader : public Data::LoaderBase<EffectPathTable, std::string> {
public:
    EffectPathTableLoader() : LoaderBase("EffectPathTable") {}
    std::unique_ptr<ITableBase> loadFromRawFiles() override { return nullptr; }
    std::vector<std::string> files() const override { return {}; }
    Text saveRawData(const ITableBase&, const std::string&) const override { return {}; }
};

} // namespace

void EffectPathTable::Add(const std::string& folder, const std::string& path) {
    // The first path of a group creates its list; a path added twice is there twice.
    pathTable_[folder].edit().push_back(path);
}
const List<std::string>* EffectPathTable::Get(const std::string& folder) const {
    return pathTable_.find(folder);
}

// For "x/EffectData" the file "x/EffectData/_State/A.txt" goes to the group "effectdata/_state" as
// "Assets/Data/EffectData/_State/A.txt". The folder must not end in a slash, else its own name is
// missing from both. A missing folder adds nothing.
void EffectPathTable::AddFiles(const std::filesystem::path& folder) {
    if (!std::filesystem::exists(folder)) return;
    std::vector<std::filesystem::path> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.is_regular_file()) files.push_back(file.path().lexically_relative(folder.parent_path()));
    }
    // Directory iteration has no fixed order; sorting gives the same lists for the same files.
    std::ranges::sort(files);
    for (const auto& file : files) {
        Add(toLower(file.parent_path().generic_string()), "Assets/Data/" + file.generic_string());
    }
}

// Both directions must name count, key and list in the same order.
void EffectPathTable::sync(ISynchronizer& s) {
    auto count = static_cast<int32_t>(pathTable_.size());
    s.sync("count", count);
    if (!s.reading()) {
        for (auto& [key, list] : pathTable_) {
            std::string name = key;
            s.sync("key", name);
            s.sync("list", list);
        }
        return;
    }
    while (count-- > 0) {
        std::string key;
        List<std::string> list;
        s.sync("key", key);
        s.sync("list", list);
        pathTable_.add(key, std::move(list)); // throws for one that is there twice
    }
}

std::unique_ptr<EffectPathTable> EffectPathTable::load() {
    const std::vector<uint8_t> file = FileSystemDataProvider::loadBinary(binbundle, binfilename, true);
    std::unique_ptr<ITableBase> table = Data::loadBinary(file, EffectPathTableLoader(), false);
    // The cast relies on the loader's table type; release() hands over ownership, and null stays
    // null.
    return std::unique_ptr<EffectPathTable>(static_cast<EffectPathTable*>(table.release()));
}

std::vector<uint8_t> EffectPathTable::save() const {
    return Data::saveBinary(EffectPathTableLoader(), *this, false);
}

} // namespace game
