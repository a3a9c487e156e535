#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/containers/Maybe.h"
#include "data/framework/ITableBase.h"

namespace game {

// Which effect data each group has: "effectdata/_state" and the paths of its files below the asset root. It
// comes with the content, in a file of its own.
class EffectPathTable : public ITableBase {
public:
    void Add(const std::string& folder, const std::string& path);
    const List<std::string>* Get(const std::string& folder) const; // none for an unknown group
    // The groups are the folders in this one, "EffectData" among the game's assets.
    void AddFiles(const std::filesystem::path& folder);

    std::type_index GetDataType() const override { return typeid(std::string); }
    void sync(ISynchronizer& s) override;

    // The file. Null, and a line in the log, for a missing or damaged one.
    static constexpr const char* binbundle = "cab_bineffectpathtable";
    static constexpr const char* binfilename = "effectpathtable.bin";
    static std::unique_ptr<EffectPathTable> load();
    std::vector<uint8_t> save() const;

private:
    Dictionary<std::string, List<std::string>> pathTable_;
};

} // namespace game
