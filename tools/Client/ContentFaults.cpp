#include "tools/Client/ContentFaults.h"

#include <filesystem>
#include <map>
#include <string>

#include "client/assets/text/LocalData.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/texts/DialogTable.h"
#include "data/texts/LocalStringRawData.h"
#include "data/texts/LocalStringTable.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Model.h"

namespace game {

static void nameDoubleTexts() {
    const ILocalDataLoader& loader = *LocalData::GetLoader(typeid(LocalStringTable));
    std::map<std::string, std::string> files; // in which each text stands
    for (const std::string& file : loader.files()) {
        const std::string name = std::filesystem::path(file).filename().string();
        const CSVTableMultiLine<LocalStringRawData> blocks(
            file, Data::textProvider("CustomAssetBundles/" + loader.bundlename(), file), Data::onException);
        for (const auto& block : blocks.Datas) {
            for (const auto& [key, unit] : block->units) {
                const auto [known, isNew] = files.try_emplace(block->name + " " + key, name);
                if (!isNew)
                    Logger::Error(format("[{0}] {1} stands in {2} and in {3}", loader.name(), known->first,
                                         known->second, name));
            }
        }
    }
}

static void nameAbsentTalks() {
    const auto table = LocalData::GetLoader(typeid(DialogTable))->LoadFromRawFiles(LanguageType::English);
    const auto& talks = dynamic_cast<const DialogTable&>(*table);
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        for (const QuestTask& task : quest->tasks) {
            if (!task.dlg.empty() && !talks.Get(task.dlg))
                Logger::Error(format("[QuestTable] Quest {0}: no dialogue {1}", quest->id, task.dlg));
        }
    }
}

// Logs the races that have no model: nobody would see them.
static void nameAbsentModels() {
    const AssetFiles& files = Assets::store().files();
    for (const ChrModelData* const race : Data::ChrModelTable()->GetAll()) {
        const std::string& path = race->defaultbody.path();
        const std::string name = path.substr(0, path.rfind('.')); // as Model::at looks for it
        if (!files.find(name, Model::extensions))
            Logger::Error(format("[ChrModelTable] {0}: no model {1}", race->id.rtype(), name));
    }
}

void nameContentFaults() {
    nameDoubleTexts();
    nameAbsentTalks();
    nameAbsentModels();
}

} // namespace game
