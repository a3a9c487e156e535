#include "tools/Client/ContentFaults.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "client/assets/text/LocalData.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/craft/ResourceTable.h"
#include "data/csv/CsvParser.h"
#include "data/field/FieldTable.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/framework/Data.h"
#include "data/items/models/EquipInfo.h"
#include "data/items/models/ItemModelTable.h"
#include "data/pets/VehicleTable.h"
#include "data/quests/QuestTable.h"
#include "data/texts/DialogTable.h"
#include "data/texts/LocalStringRawData.h"
#include "data/texts/LocalStringTable.h"
#include "engine/assets/Assets.h"
#include "engine/device/Folders.h"
#include "engine/scene/Model.h"

namespace game {

std::string faultsOf(const std::function<void()>& work) {
    struct Faults : Logger::IOutput {
        int32_t level() const override { return Logger::levelError; }
        void printLine(std::string_view, std::string_view str, int32_t, uint32_t) override {
            (text += str) += '\n';
        }
        std::string text;
    };
    const auto faults = std::make_shared<Faults>();
    Logger::Add(faults);
    work();
    Logger::Remove([&](const Logger::IOutput& each) { return &each == faults.get(); });
    return faults->text;
}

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

// The place of a column counts, not what is written over it.
static void nameMixedLanguages() {
    const ILocalDataLoader& loader = *LocalData::GetLoader(typeid(LocalStringTable));
    for (const std::string& file : loader.files()) {
        CsvParser lines(Data::textProvider("CustomAssetBundles/" + loader.bundlename(), file));
        const CsvParser::Record* const header = lines.ParseLine();
        for (std::size_t i = 2; header && i < header->size(); ++i) {
            const std::size_t place = i - 2;
            const std::string language = place < std::size(NationUtil::SupportedNations)
                                             ? toText(NationUtil::SupportedNations[place])
                                             : "none";
            if (!(*header)[i].empty() && (*header)[i] != language)
                Logger::Error(format("[{0}] {1}: the texts below {2} are those for {3}", loader.name(),
                                     std::filesystem::path(file).filename().string(), (*header)[i],
                                     language));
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

// Logs what has no model: nobody would see it.
static void nameAbsentModels() {
    const AssetFiles& files = Assets::store().files();
    const auto need = [&](std::string_view table, std::string_view row, const std::string& path) {
        const std::string name = path.substr(0, path.rfind('.')); // as Model::at looks for it
        if (!files.find(name, Model::extensions))
            Logger::Error(format("[{0}] {1}: no model {2}", table, row, name));
    };
    for (const auto* const race : Data::ChrModelTable()->GetAll())
        need("ChrModelTable", race->id.rtype(), race->defaultbody.path());
    for (const auto* const resource : Data::LoadedTable<ResourceTable>().GetAll())
        need("ResourceTable", resource->id, resource->model.path());
    for (const auto* const vehicle : Data::VehicleTable()->GetAll())
        need("VehicleTable", vehicle->id, vehicle->model.path());
    for (const auto* const item : Data::ItemModelTable()->GetAll()) {
        for (const ItemEquipInfo& look : item->equipInfos) {
            for (const EquipInfo& part : look.equips) {
                if (!part.resrcPath.isEmpty())
                    need("ItemModelTable", toText(item->id), part.resrcPath.path());
            }
        }
    }
}

// Logs the people, doors and herbs of fields that their scenes have no object for: nobody would meet them.
static void nameAbsentPoints() {
    using enum NpcType;
    constexpr NpcType lookedFor[] = {Normal,     NpcShop,     Identify, Sell,
                                     FamilyShop, WarpPointIn, Resource, FishingPoint};
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const std::string scene = format("templates/Scenes/{0}.txt", field->id);
        const auto file = Folders::program / scene;
        const std::string text = std::filesystem::exists(file) ? FileUtil::readText(file) : "";
        if (text.empty()) {
            Logger::Error(format("[FieldTable] {0}: no scene {1}", field->id, scene));
            continue;
        }
        // The client waits for the stage of the field's own id. Without one it would wait for ever.
        const auto isItsOwn = [&](std::string_view line) {
            return trim(line) == "fieldId " + field->id.get();
        };
        if (std::ranges::none_of(split(text, '\n'), isItsOwn))
            Logger::Error(format("[FieldTable] {0}: {1} has the stage of another fieldId", field->id, scene));
        for (const auto& point : field->npcs) {
            if (std::ranges::find(lookedFor, point->npcType) == std::end(lookedFor)) continue;
            if (text.find(format(" {0}:", point->id)) == text.npos)
                Logger::Error(format("[FieldTable] {0} is not in {1}", point->id, scene));
        }
    }
}

void nameContentFaults() {
    nameDoubleTexts();
    nameMixedLanguages();
    nameAbsentTalks();
    nameAbsentModels();
    nameAbsentPoints();
}

} // namespace game
