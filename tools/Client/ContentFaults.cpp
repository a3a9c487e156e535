/*
 * Searches the game's content for what players would miss or misread, and logs it as errors or
 * warnings. nameContentFaults() runs the checks in turn, on texts, talks, models, pictures,
 * scenes, the map and skills; they compare the tables with raw files, templates and assets. Two
 * more functions take work to run: faultsOf() returns the errors logged meanwhile, and
 * warnOfAbsentAssets() gathers the pictures and sounds that tables name while they are read, then
 * looks for them. The checks return nothing, so a caller who wants their errors as text has to run
 * them within faultsOf().
 */
#include "tools/Client/ContentFaults.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <typeinfo>
#include <utility>
#include <vector>

#include "client/assets/text/LocalData.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"
#include "core/text/Utf8.h"
#include "core/tools/FileUtil.h"
#include "data/characters/ChrTable.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/craft/ResourceTable.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CsvParser.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/models/EquipInfo.h"
#include "data/items/models/ItemModelTable.h"
#include "data/pets/VehicleTable.h"
#include "data/quests/QuestTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/store/StoreTable.h"
#include "data/texts/DialogTable.h"
#include "data/texts/LocalStringTable.h"
#include "data/texts/QuestDescTable.h"
#include "engine/assets/Assets.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/Picture.h"
#include "engine/assets/Texture.h"
#include "engine/audio/AudioClip.h"
#include "engine/device/Folders.h"
#include "engine/look/Look.h"
#include "engine/scene/Model.h"
#include "tools/Client/NeededTexts.h"

namespace game {

// Adds one more log output of level error for as long as the work runs and returns what it
// received, a line for each message. An empty text means that nothing reached it. The other
// outputs stay in place and get the same messages.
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
    // Compared by address, so just this output goes, even when a nested call has added one of the
    // same type.
    Logger::Remove([&](const Logger::IOutput& each) { return &each == faults.get(); });
    return faults->text;
}

namespace {

// Keeps what the tables name until they are read: what is wrong with the looks is no fault of theirs.
class NamedAssets : public CSVLineReader::IResourceChecker {
public:
    // The place comes along with each asset, so the table being read need not be remembered.
    void setReading(const std::type_info&, const void*) override {}
    // Answers true whether or not the picture exists, so the reading goes on without a complaint.
    // The search waits for warnOfAbsentOnes().
    bool checkTexture(const TexturePath& picture, std::string_view place) override {
        pictures_.emplace_back(place, nameOf(picture));
        return true;
    }
    bool checkAudio(const SoundPath& sound, std::string_view place) override {
        sounds_.emplace_back(place, nameOf(sound));
        return true;
    }
    // Neither kept nor looked for by this class. nameAbsentModels() sees to the models.
    bool checkResource(const ResourcePath&, std::string_view) override { return true; }
    bool checkMaterial(const MaterialPath&, std::string_view) override { return true; }

    void warnOfAbsentOnes() const {
        for (const auto& [place, name] : pictures_) { // for many a sign will do
            // A picture is absent when Look has no sign for its name and no file carries the name
            // with an extension of a texture.
            if (Look::signOf(name).picture.empty() && !isThere(name, Texture::extensions))
                Logger::Warning(format("{0}: no picture {1}", place, name));
        }
        nameUnreadablePictures();
        for (const auto& [place, name] : sounds_) {
            if (!isThere(name, AudioClip::extensions))
                Logger::Warning(format("{0}: no sound {1}", place, name));
        }
    }

private:
    // Players would see nothing in their places. Whoever renames a file does not change its form.
    void nameUnreadablePictures() const {
        // Many rows may name one file. It is read once, and a fault is told with the first place
        // that names it.
        std::set<std::string> known;
        for (const auto& [place, name] : pictures_) {
            const std::string* const file = Assets::store().files().find(name, Texture::extensions);
            // Files that are not found were already told by the caller. The insertion fails for a
            // file that an earlier row has brought here.
            if (!file || !known.insert(*file).second) continue;
            try {
                // The picture itself is thrown away: what counts is whether reading it throws.
                Picture::read(Assets::store().files().read(*file));
            } catch (const std::exception& e) {
                Logger::Warning(format("{0}: assets/{1} is neither PNG nor JPEG, or damaged: {2}", place,
                                       *file, e.what()));
            }
        }
    }
    // Cuts the extension, since the search tries several: "Icons/sword.png" becomes "Icons/sword".
    // Without a dot rfind gives npos and the path stays whole.
    static std::string nameOf(const AssetPath& asset) {
        return asset.path().substr(0, asset.path().rfind('.'));
    }
    static bool isThere(const std::string& name, std::span<const std::string_view> extensions) {
        // An empty name stands for a row that names no asset, which is no fault.
        return name.empty() || Assets::store().files().find(name, extensions);
    }

    std::vector<std::pair<std::string, std::string>> pictures_, sounds_; // where they are named, and how
};

} // namespace

void warnOfAbsentAssets(const std::function<void()>& readTables) {
    NamedAssets assets;
    // Points to a local object, so it has to be taken back before this function ends. The tables
    // must be read within readTables() itself, as rows read later would not be noticed.
    CSVLineReader::ResourceChecker = &assets;
    readTables();
    CSVLineReader::ResourceChecker = nullptr;
    // Starts when the reading is over, so the lists are complete and each name is looked for once
    // the checker is no longer in use.
    assets.warnOfAbsentOnes();
}

// Reads all that players read, which logs what cannot be. Other encodings than UTF-8 show as strange signs.
static void nameUnreadableTexts() {
    for (const auto& loader : LocalData::loaders()) {
        // Called for what it logs; the table that it gives is dropped. The loop below then reads
        // the same files again, cell by cell.
        loader->LoadFromRawFiles(LanguageType::English);
        for (const std::string& file : loader->files()) {
            CsvParser lines(Data::textProvider("CustomAssetBundles/" + loader->bundlename(), file));
            for (int line = 1; const CsvParser::Record* const cells = lines.ParseLine(); ++line) {
                if (std::ranges::all_of(*cells, isUtf8)) continue;
                Logger::Error(format("[{0}] {1}, line {2} is not in UTF-8", loader->name(),
                                     std::filesystem::path(file).filename().string(), line));
                // One line is enough to show that the file has another encoding. The rest would
                // mostly repeat it.
                break;
            }
        }
    }
}

// Of two talks with a name, or stories of a quest, players only see the later one.
static void nameDoubleTalks() {
    for (const std::type_info* const table : {&typeid(DialogTable), &typeid(QuestDescTable)}) {
        const ILocalDataLoader& loader = *LocalData::GetLoader(*table);
        // Only the first file of each table is looked at, so the line number needs no file name
        // beside it.
        const std::string file = loader.files().front();
        CsvParser lines(Data::textProvider("CustomAssetBundles/" + loader.bundlename(), file));
        // Skips the names of the columns, which is why the count below begins at 2.
        lines.ParseLine();
        std::set<std::string> known;
        for (int line = 2; const CsvParser::Record* const cells = lines.ParseLine(); ++line) {
            const std::string key(cells->empty() ? "" : cells->front());
            const bool begins = !key.empty() && key != "0" && !key.starts_with('#');
            if (begins && !known.insert(key).second)
                Logger::Error(format("[{0}] line {1}: {2} stands there twice", loader.name(), line, key));
        }
    }
}

// Without quotes a text ends at its comma, and players of the next language read the rest. A blank behind the
// comma shows that, unless the names of the columns have it, too.
// The files of LocalStringTable have no cells behind their texts, and show it by that.
static void nameCutTexts() {
    constexpr std::string_view mark = "\x01"; // of such a blank, which the parser would leave out
    // A cell that holds nothing but the mark has size 1 and does not count: there was a blank, but
    // no text that could have been cut off.
    const auto goesOn = [=](std::string_view cell) { return cell.size() > 1 && cell.starts_with(mark); };
    for (const auto& loader : LocalData::loaders()) {
        if (loader->tableType() == typeid(LocalStringTable)) continue;
        for (const std::string& path : loader->files()) {
            const std::string text = Data::textProvider("CustomAssetBundles/" + loader->bundlename(), path);
            // Blanks before an opening quote are removed first, as they cut nothing. Then "a, b"
            // gets the mark at the start of its second cell, while in a quoted "b, c" the mark
            // lands in the middle of the cell, where goesOn does not see it.
            CsvParser lines(replaceAll(replaceAll(text, ", \"", ",\""), ", ", "," + std::string(mark)));
            for (int line = 1; const CsvParser::Record* const cells = lines.ParseLine(); ++line) {
                // A record without cells has none that goes on, so the loop continues before
                // front() is asked for.
                if (std::ranges::none_of(*cells, goesOn) || cells->front().starts_with('#')) continue;
                // The file sets blanks behind its commas by habit, so they prove nothing in its
                // other lines either.
                if (line == 1) break;
                Logger::Error(
                    format("[{0}] {1}, line {2} has a blank behind a comma: a text with a comma "
                           "needs quotes",
                           loader->name(), std::filesystem::path(path).filename().string(), line));
            }
        }
    }
}

// The faults of the files in sampledata/localstring/, line by line.
class LocalStringFaults {
public:
    // places_ is kept from file to file, so a text that stands in two files is found as well.
    // category_ starts empty in each, so that rows at the top of a file do not fall under the last
    // category of the file before.
    void nameAll() {
        const ILocalDataLoader& loader = *LocalData::GetLoader(typeid(LocalStringTable));
        for (const std::string& path : loader.files()) {
            file_ = std::filesystem::path(path).filename().string();
            category_.clear();
            CsvParser lines(Data::textProvider("CustomAssetBundles/" + loader.bundlename(), path));
            const CsvParser::Record* cells = lines.ParseLine();
            // A file without a single line has nothing to compare.
            if (!cells) continue;
            // The header's width is the measure for the rows. It is taken now because cells points
            // to another record after the next ParseLine().
            const std::size_t columns = cells->size();
            lookAtHeader(*cells);
            for (line_ = 2; (cells = lines.ParseLine()); ++line_) lookAt(*cells, columns);
        }
    }

private:
    // Fills in the message first and hands it to the outer format as an argument, so that all
    // messages of this class get the same beginning.
    template <class... Args>
    void tell(std::string_view what, const Args&... args) const {
        Logger::Error(format("[LocalStringTable] {0}", format(what, args...)));
    }

    // The place of a column counts, not what is written over it.
    void lookAtHeader(const CsvParser::Record& names) const {
        // A single cell means that the line was not divided into columns, so there is nothing to
        // compare.
        if (names.size() == 1) return tell("{0}: its first line has to name the columns", file_);
        // The first two columns hold the category and the key. Column 2 therefore belongs to
        // SupportedNations[0], column 3 to SupportedNations[1], and so on.
        for (std::size_t i = 2; i < names.size(); ++i) {
            const std::size_t place = i - 2;
            const bool isKnown = place < std::size(NationUtil::SupportedNations);
            const LanguageType language = isKnown ? NationUtil::SupportedNations[place] : LanguageType::None;
            LanguageType named{};
            // A heading that is no name of a language passes without a word. One that is, but
            // stands over the place of another language or beyond the last one, is told.
            if (EnumUtil<LanguageType>::TryParse(names[i], true, named) && named != language)
                tell("{0}: the texts below {1} are those for {2}", file_, names[i],
                     isKnown ? toText(language) : "none");
        }
    }

    void lookAt(const CsvParser::Record& cells, std::size_t columns) {
        if (cells.empty() || cells[0].starts_with('#')) return;
        // Taken before rows without a key are left out, so that a row may do no more than open a
        // category. An empty cell or a 0 keeps the category of the rows above.
        if (!cells[0].empty() && cells[0] != "0") category_ = cells[0];
        if (cells.size() < 2 || cells[1].empty()) return;
        const auto isUsed = [](std::string_view cell) { return !cell.empty(); };
        // Empty cells at the end are allowed. With 4 columns, a row of 6 cells is told only if the
        // fifth or the sixth holds text. The comparison of sizes comes first, since begin() +
        // columns would lie beyond the end of a shorter row.
        if (cells.size() > columns && std::any_of(cells.begin() + columns, cells.end(), isUsed))
            tell("{0}, line {1} has more cells than columns: a text with a comma needs quotes", file_, line_);
        const std::string place = format("{0}, line {1}", file_, line_);
        // Keys that differ in capitals alone count as the same, so "Sword" and "sword" clash
        // within a category. The category is compared as it is written.
        const std::string key = toLower(cells[1]);
        const auto [known, isNew] = places_.try_emplace(category_ + " " + key, place);
        if (!isNew) tell("{0} stands in {1} and in {2}", known->first, known->second, place);
    }

    std::map<std::string, std::string> places_; // of each text
    std::string file_, category_;
    int32_t line_ = 0;
};

static void nameAbsentTalks() {
    // talks below refers to what table holds, so table has to stay alive until the loop is done.
    const auto table = LocalData::GetLoader(typeid(DialogTable))->LoadFromRawFiles(LanguageType::English);
    const auto& talks = dynamic_cast<const DialogTable&>(*table);
    for (const QuestData* const quest : Data::QuestTable()->GetAll()) {
        for (const QuestTask& task : quest->tasks) {
            // A task without a dialogue leaves dlg empty, which is no fault.
            if (!task.dlg.empty() && !talks.Get(task.dlg))
                Logger::Error(format("[QuestTable] Quest {0}: no dialogue {1}", quest->id, task.dlg));
        }
    }
}

// Collects the names of everything below the default bodies of the heroes, at any depth. The
// topmost object's own name is left out. The set is empty when no body has a file, and
// nameAbsentModels() has to allow for that.
static std::set<std::string> bonesOfHeroes() {
    std::set<std::string> names;
    // A lambda cannot call itself by its name, so it receives itself as the first argument.
    const auto addAll = [&](const auto& self, const SceneObject& object) -> void {
        for (const SceneObject* const child : object.children()) {
            names.insert(child->name);
            self(self, *child);
        }
    };
    for (const RaceType& hero : Data::ChrTable()->heroDatas) {
        const std::string body = Data::GetChrData(hero)->defaultbody().path();
        // The figure is built only where a file for it exists.
        if (!Assets::store().files().find(body.substr(0, body.rfind('.')), Model::extensions)) continue;
        SceneObject* const figure = Model::at(body)->make(nullptr);
        addAll(addAll, *figure);
        // The figure was needed for its names alone, which are copied by now. It goes at once, so
        // that it does not stay among the objects of the game.
        figure->destroyNow();
    }
    return names;
}

// Logs what has no model: nobody would see it.
static void nameAbsentModels() {
    const AssetFiles& files = Assets::store().files();
    // Tells a row whose model is not found under any extension of a model. The extension written
    // in the table does not matter.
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
    // Gathered once before the loop, since it builds a figure for each hero.
    const std::set<std::string> bones = bonesOfHeroes();
    for (const auto* const item : Data::ItemModelTable()->GetAll()) {
        for (const ItemEquipInfo& look : item->equipInfos) {
            for (const EquipInfo& part : look.equips) {
                // A part may come without a model of its own. Its bones are looked at all the
                // same.
                if (!part.resrcPath.isEmpty())
                    need("ItemModelTable", toText(item->id), part.resrcPath.path());
                for (const std::string& bone : part.attachto) {
                    // A leading "!" is no part of the name: "!Hand" is looked up as "Hand". When
                    // no hero's body was found the set is empty, and without this test every bone
                    // in the table would be told.
                    if (!bones.empty() && !bones.contains(bone.substr(bone.starts_with('!') ? 1 : 0)))
                        Logger::Error(
                            format("[ItemModelTable] {0}: no class has a bone \"{1}\", so nobody "
                                   "sees it worn",
                                   item->id, bone));
                }
            }
        }
    }
}

// The store shows the entry without its picture, and the field a white map.
static void nameAbsentPictures() {
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const std::string& map = field->minimap.path();
        // A field may leave its map empty. Only one that names a picture is held to it.
        if (!map.empty() && !Assets::store().files().find(map, Texture::extensions))
            Logger::Warning(format("[FieldTable] {0}: no picture {1}, which scripts/fields --ground draws",
                                   field->id, map));
    }
    for (const StoreData* const offer : Data::StoreTable()->GetAll()) {
        const std::string picture = "Shop/Preset/" + offer->imgPresetId.get();
        // Looked for among the data assets, not the textures: a preset "Potions" needs
        // "Shop/Preset/Potions" with one of their extensions. An entry without a preset is passed
        // over.
        if (!offer->imgPresetId.empty() && !Assets::store().files().find(picture, DataAsset::extensions))
            Logger::Warning(format("[StoreTable] {0}: no picture {1}", offer->id, picture));
    }
}

// Logs the people, doors and herbs of fields that their scenes have no object for: nobody would meet them.
static void nameAbsentPoints() {
    using enum NpcType;
    // The kinds of points that must stand in the scene. Points of other kinds are passed over
    // below.
    constexpr NpcType lookedFor[] = {Normal,     NpcShop,     Identify, Sell,
                                     FamilyShop, WarpPointIn, Resource, FishingPoint};
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        const std::string scene = format("templates/Scenes/{0}.txt", field->id);
        const auto file = Folders::program / scene;
        // A missing file and an empty one both give an empty text, and so the same error. The
        // other checks of this field are then left out, as each of them would fail for the same
        // reason.
        const std::string text = std::filesystem::exists(file) ? FileUtil::readText(file) : "";
        if (text.empty()) {
            Logger::Error(format("[FieldTable] {0}: no scene {1}", field->id, scene));
            continue;
        }
        // The client waits for the stage of the field's own id. Without one it would wait for ever.
        const auto isItsOwn = [&](std::string_view line) {
            // The whole trimmed line has to match. A mere search would let the field "Wolf" pass
            // with the line "fieldId WolfMeadow".
            return trim(line) == "fieldId " + field->id.get();
        };
        if (std::ranges::none_of(split(text, '\n'), isItsOwn))
            Logger::Error(format("[FieldTable] {0}: {1} has the stage of another fieldId", field->id, scene));
        // Its paths are those of its own drawing: else players would walk through what they see.
        const std::string ground = "drawing fields/" + field->id.get();
        // Finds a drawing of another field. A scene that draws no ground from fields/ at all has
        // no such line and passes.
        const auto isOther = [&](std::string_view line) {
            return trim(line).starts_with("drawing fields/") && trim(line) != ground;
        };
        // Other types of fields may share a ground without a warning.
        if (field->type == BattleType::Field && std::ranges::any_of(split(text, '\n'), isOther))
            Logger::Warning(
                format("[FieldTable] {0}: {1} has another ground than \"{2}\"", field->id, scene, ground));
        for (const auto& point : field->npcs) {
            if (std::ranges::find(lookedFor, point->npcType) == std::end(lookedFor)) continue;
            // The blank and the colon fence the id in: "Smith" is not found in " OldSmith:" nor in
            // " Smith2:".
            if (text.find(format(" {0}:", point->id)) == text.npos)
                Logger::Error(format("[FieldTable] {0} is not in {1}", point->id, scene));
        }
    }
}

// Players would not find the field on the map of the world, nor travel there by it.
static void nameAbsentFromMap() {
    const std::string map = "templates/Ui/Windows/field/WorldMapWindow.txt";
    const auto file = Folders::program / map;
    // Without the file the text is empty, and each field of type Field is told as absent from the
    // map.
    const std::string text = std::filesystem::exists(file) ? FileUtil::readText(file) : "";
    for (const FieldData* const field : Data::FieldTable()->GetAll()) {
        // Fenced like the points of the scenes, so that an id which is part of a longer one is not
        // taken for it.
        if (field->type == BattleType::Field && text.find(format(" {0}: ", field->id)) == text.npos)
            Logger::Warning(format("[FieldTable] {0} has no point in {1}", field->id, map));
    }
}

// Nobody can learn a skill that its class's panel does not show.
static void nameAbsentSkills() {
    for (const SkillTreeData* const skill : Data::SkillTreeTable()->GetAll()) {
        const std::string panel =
            format("templates/Ui/SkillTrees/SkillTreePanel_{0}.txt", skill->raceType.rtype());
        const auto file = Folders::program / panel;
        // The line to look for is put together once for each skill and compared whole, so
        // "skillType 1" is not met by "skillType 12".
        const auto isIt = [place = format("skillType {0}", skill->skillType)](std::string_view line) {
            return trim(line) == place;
        };
        // The file's existence is tested first, so a missing panel is not read. It leads to the
        // same warning as a panel without the skill.
        if (!std::filesystem::exists(file) ||
            std::ranges::none_of(split(FileUtil::readText(file), '\n'), isIt))
            Logger::Warning(format("[SkillTreeTable] {0} is not in {1}", skill->GetId(), panel));
    }
}

// They would read its key in place of a name. Many things are never seen, so this closes no game.
static void nameAbsentNames() {
    const auto table =
        LocalData::GetLoader(typeid(LocalStringTable))->LoadFromRawFiles(LanguageType::English);
    // The reference points into what table holds, so both are needed until the loop is over.
    auto& texts = dynamic_cast<LocalStringTable&>(*table);
    std::string absent;
    for (const std::string& name : neededTexts()) {
        // A name is made of category and key: "Item@Sword" is looked up as "Sword" in the category
        // "Item". Without an @ the whole name serves as both, as npos + 1 is 0.
        const std::size_t at = name.find('@');
        const LocalStringCategory* const category = texts.GetCategory(name.substr(0, at));
        // The names are gathered, so that one warning lists them all instead of one for each.
        if (!category || !category->GetString(name.substr(at + 1))) absent += " " + name;
    }
    if (!absent.empty())
        Logger::Warning("No file in sampledata/localstring/ has these texts, so players read:" + absent);
}

// The checks hand nothing to one another, so a new one can be added as one more call. Their order
// is that of the messages in the log.
void nameContentFaults() {
    nameUnreadableTexts();
    nameDoubleTalks();
    nameCutTexts();
    // A fresh object for each run: the places that an earlier run remembered would make every text
    // look like a double.
    LocalStringFaults().nameAll();
    nameAbsentNames();
    nameAbsentTalks();
    nameAbsentModels();
    nameAbsentPictures();
    nameAbsentPoints();
    nameAbsentFromMap();
    nameAbsentSkills();
}

} // namespace game
