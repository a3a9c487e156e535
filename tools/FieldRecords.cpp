// Makes the files of fields from a list of what is on them.

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <map>
#include <set>

#include "core/definitions/MonsterTeamFlagType.h"
#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/ids/Uid.h"
#include "core/text/Format.h"
#include "core/text/NumberText.h"
#include "core/tools/FileUtil.h"
#include "data/csv/CsvParser.h"
#include "data/field/CollisionData.h"
#include "data/field/kinds/ArenaFieldData.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/field/kinds/WorldBossData.h"
#include "sync/BinaryReader.h"
#include "sync/packets/SerializerHelper.h"
#include "tools/DungeonLimits.h"
#include "tools/RunTool.h"

namespace game {
namespace {

// Builds a record for each field of the list and writes it in serialized form. FieldMaker first
// loads the tables and the former records, then takes the lines one by one in the order of the
// list, and checks and saves the whole only at the end, so a bad line leaves the former records as
// they were. The order of the lines carries meaning: a Battle stands above the points of its
// field, an area above its monsters, a monster above its ways. Former records serve to give
// unchanged units their old ids.
constexpr auto usage = R"(FieldRecords POINTS FOLDER
    Reads the list POINTS and writes a file for each of its fields: FOLDER/cab_table/FieldDatas/Village.bytes.
    The collision files that FieldPaths makes must be in FOLDER, and DungeonLimits.csv, which says how long dungeons
    last. Units that a field had already keep their ids, and fields in which nothing has changed their files.

The list is a CSV file with a header. Its columns are the field, what the point is, its name, the column and row of its
cell, its yaw, its race, and for who sells something a StoreMenuCategory. These points there are:

Monster, Boss
    named after its race in SpawnInfoTable, one of another field's rows with that field: WolfMeadow.Wolf. The music of
    the field goes by them.
Vip
    the same, but on the players' side, who protect it.
Way
    below a monster: the next place to which it goes.
WarpPointIn
    named after the field to which it leads. With another point of its own field in place of the race it leads there.
Resource, FishingPoint
    named after its row in ResourceTable.
ResourceSpawnArea, FishingSpawnArea
    with the Resource in place of the race.
any other NpcType
    a person or a thing. A second IronVein of a field gets the id IronVein01, the next one IronVein02, and each has a
    line in the field's scene (templates/Scenes).
Area
    a wave or floor, named after its number: players begin it there, and the monsters below it belong to it. In place
    of a race it may have what is said before it, a dialogue.
Battle
    begins a field that is no open one, and is named after its type of battle. In place of a race stands the field whose
    ground it has, and after it the land in templates/Scenes/Lands that its map shows. Another ground than that of the
    lands has no land here, and in its scene "drawing fields/Crypt" below the land. Its column is the level that a
    NormalDungeon recommends, or the day of the week of a BossDungeon or DailyDungeon, 0 for Sunday.
)";

class FieldMaker {
public:
    // All of this has to be loaded before the first line is added: addSpawn looks up levels and
    // former ids, addNpc looks up jobs.
    explicit FieldMaker(std::filesystem::path folder) : folder_(std::move(folder)) {
        readLevels();
        readJobs();
        readFormerFields();
    }

    // Cells are read with at, so a line that is too short throws out_of_range, which run turns
    // into a message with the line's number. How many cells are needed depends on the kind: a
    // Monster needs six, an Area or a person seven, and the eighth is optional.
    void add(const CsvParser::Record& line) {
        const std::string id(line.at(0)), name(line.at(2));
        // Handled before the field is looked up, because the Battle line decides the type of the
        // record. It has to be the first line of its field: makeField puts a fresh record in place
        // of one with the same name, and the points in that would be lost.
        if (line.at(1) == "Battle") return addBattle(line);
        // The first point of a field without a Battle line makes it an open field.
        Field& field = fields_.contains(id) ? fields_.at(id) : makeField(id, BattleType::Field);
        const int32_t column = parse<int32_t>(line.at(3)), row = parse<int32_t>(line.at(4));
        if (!field.grid.isMovable(column, row)) {
            throw ArgumentException(format("{0}: {1} stands in something", id, name));
        }
        // Units stand in the middle of their cell: column 3, row 12 becomes (3.5, 0, 12.5).
        const Vector3 pos{static_cast<float>(column) + 0.5f, 0, static_cast<float>(row) + 0.5f};
        const float angle = parse<float>(line.at(5));
        if (line.at(1) == "Monster" || line.at(1) == "Boss") {
            addSpawn(*field.record, name, pos, angle, line.at(1) == "Boss");
        } else if (line.at(1) == "Vip") {
            auto* const dungeon = dynamic_cast<QuestDungeonBase*>(field.record.get());
            if (!dungeon) throw ArgumentException("only dungeons of quests have somebody to protect");
            // Somebody to protect is a spawn like the others: it counts for the ids of its race
            // and for the music, and ways below it belong to it. Only the team set by addSpawn is
            // replaced afterwards.
            SpawnPointData& vip = addSpawn(*dungeon, name, pos, angle, false);
            vip.teamFlag = 0;
            dungeon->vipIds.edit().push_back(vip.monsterUid);
        } else if (line.at(1) == "Way") {
            if (field.record->spawns.empty()) throw ArgumentException("there is no monster above the way");
            SpawnPointData& walker = *field.record->spawns.edit().back();
            // Each way is measured from where the walker starts, not from the way before it. For a
            // monster in cell 3,12 the ways 7,12 and 7,15 become (4, 0, 0) and (4, 0, 3).
            const Vector3 way = pos - walker.pos->ToVector3();
            walker.pathPoints.edit().push_back(Vec3{way.x, way.y, way.z});
        } else if (line.at(1) == "Area") {
            AreaData& area = addArea(*field.record, parse<int32_t>(name), pos, angle);
            if (!line.at(6).empty()) area.predialog = std::string(line.at(6));
        } else {
            NpcPointData& npc = addNpc(*field.record, line.at(1), name, pos, angle, std::string(line.at(6)));
            if (line.size() > 7) npc.shopCategory = goodsOf(line.at(7));
        }
    }

    // Everything that can be checked is checked before the first record is written. The gates can
    // be tested only now, since one may lead to a field further down in the list. The limits are
    // offered to every field before needFields is called.
    void write() {
        std::filesystem::create_directories(records());
        for (const auto& [name, field] : fields_) needWays(*field.record);
        DungeonLimits limits(folder_ / "DungeonLimits.csv");
        for (const auto& [name, field] : fields_) limits.giveTo(*field.record);
        limits.needFields();
        for (auto& [name, field] : fields_) {
            chooseMusic(*field.record);
            const auto bytes = SerializerHelper::encodeData(name, SerializerIdx::FieldData, *field.record);
            // A field whose lines and ids are the same as before is encoded from the same values,
            // which is why the ids have to be carried over.
            FileUtil::writeText(records() / (name + ".bytes"),
                                {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
        }
    }

private:
    std::filesystem::path records() const { return folder_ / "cab_table/FieldDatas"; }

    // --- What is there already ---

    void readLevels() {
        CsvParser rows(FileUtil::readText(folder_ / "cab_table/SpawnInfoTable.csv"));
        // Passes over the header.
        rows.ParseLine();
        while (const CsvParser::Record* const row = rows.ParseLine()) {
            // The keys look like WolfMeadow.Wolf, the form that addSpawn looks for. Rows without a
            // name in the first cell or with fewer than five cells are left out; of two rows with
            // the same key the later one counts.
            if (row->size() > 4 && !row->at(0).empty())
                levels_[format("{0}.{1}", row->at(0), row->at(1))] = parse<int32_t>(row->at(4));
        }
    }
    void readJobs() {
        CsvParser rows(FileUtil::readText(folder_ / "cab_table/ResourceTable.csv"));
        rows.ParseLine();
        while (const CsvParser::Record* const row = rows.ParseLine()) {
            if (row->size() > 9 && !row->at(0).empty())
                jobs_[std::string(row->at(0))] = EnumUtil<JobType>::Parse(std::string(row->at(9)), false);
        }
    }
    void readFormerFields() {
        // On a first run there is no such folder, and all units get new ids.
        if (!std::filesystem::exists(records())) return;
        for (const auto& file : std::filesystem::directory_iterator(records())) {
            const std::string name = file.path().stem().string();
            const auto bytes = FileUtil::readBytes(file.path());
            int32_t offset = 0;
            const auto before = std::dynamic_pointer_cast<FieldData>(SerializerHelper::decodeData(
                name, SerializerIdx::FieldData, bytes, offset, static_cast<int32_t>(bytes.size())));
            // A file that holds something else than a field is passed over, and its units have no
            // former ids.
            if (!before) continue;
            // Ids are gathered from all the files, even of fields that the list no longer names,
            // so a new unit never gets an id that one of them has.
            for (const auto& spawn : before->spawns) used_.insert(spawn->monsterUid);
            before_[name] = before;
        }
    }

    // --- Whole fields ---

    void needWays(const FieldData& field) const {
        // A gate comes in two forms, told apart by resourceId. Without one, its arg names another
        // field, which has to be in this list: a file from an earlier run is not enough. With one,
        // it names a point of the gate's own field.
        for (const auto& npc : field.npcs) {
            const bool leads = npc->npcType == NpcType::WarpPointIn && npc->resourceId.absent();
            if (leads && !fields_.contains(npc->arg.get()))
                throw ArgumentException(format("{0} leads to no field", npc->id));
            const bool crosses = npc->npcType == NpcType::WarpPointIn && npc->resourceId.present();
            if (crosses && !field.findNpc(npc->resourceId.get()))
                throw ArgumentException(format("{0} leads to no {1}", npc->id, npc->resourceId));
        }
    }

    // Chooses the music by who waits there: a boss, monsters, or nobody.
    static void chooseMusic(FieldData& field) {
        // One boss among the spawns is enough, whatever else waits there.
        const auto isBoss = [](const auto& spawn) { return spawn->boss; };
        field.bgmid = std::ranges::any_of(field.spawns, isBoss) ? "bgm_boss"
                      : !field.spawns.empty()                   ? "bgm_field"
                                                                : "bgm_village";
        field.bgmLoop = true;
    }

    // The grid is not written with the record. It is kept beside it so that each point can be
    // tested against the ground.
    struct Field {
        std::shared_ptr<FieldData> record;
        CollisionData grid;
    };

    // The class of the record matters beyond its content: the other methods use dynamic_cast on it
    // to find out what a field may have, such as somebody to protect, a boss or a day.
    static std::shared_ptr<FieldData> recordOf(BattleType type) {
        switch (type) {
// Each entry of the included list becomes a case that makes its Kind, so a type added to the list
// needs only its header above. The last parameter is pasted in after BattleType::, and is not the
// argument of the function.
#define FIELDS(list, Kind, type) \
    case BattleType::type:       \
        return std::make_shared<Kind>();
#include "data/field/FieldLists.inc"
#undef FIELDS
            case BattleType::Test:
                return std::make_shared<FieldData>();
            default:
                throw ArgumentException(format(
                    "who downloads the game would lack it: data/field/FieldLists.inc has no {0}", type));
        }
    }

    void copyGround(const std::string& from, const std::string& to) const {
        // Copying a file onto itself would throw.
        if (from == to) return; // it has a drawing of its own
        for (const char* const kind : {"cab_collisiondata", "cab_precomputemap"}) {
            std::filesystem::copy_file(folder_ / kind / (from + ".bytes"), folder_ / kind / (to + ".bytes"),
                                       std::filesystem::copy_options::overwrite_existing);
        }
    }

    // The world begins at the corner of the first cell.
    Field& makeField(const std::string& name, BattleType type) {
        // A map leaves its entries where they are when others are added, so the reference that is
        // returned stays valid.
        Field& field = fields_[name];
        const auto bytes = FileUtil::readBytes(folder_ / "cab_collisiondata" / (name + ".bytes"));
        BinaryReader reader(bytes);
        field.grid.Load(reader);
        field.record = recordOf(type);
        // The sizes have to be set before setMap is called, which takes the middle of the map from
        // them.
        FieldData& record = *field.record;
        record.id = record.map = name;
        record.type = type;
        record.sizex = field.grid.w();
        record.sizez = field.grid.h();
        const GridPos center = field.grid.GetCenter();
        record.centerPos = Vec3{static_cast<float>(center.X), 0, static_cast<float>(center.Y)};
        setMap(record, name);
        return field;
    }

    // The picture that FieldMaps draws of that ground.
    static void setMap(FieldData& record, const std::string& ground) {
        // Middle and scale have to agree with FieldMaps: its eye is over half the width and half
        // the height, and its small picture has five pixels in a metre. For a field of 60 by 40
        // the middle is 30, 20.
        record.minimap = TexturePath("minimap/" + ground);
        record.minimapX = static_cast<float>(record.sizex) / 2;
        record.minimapY = static_cast<float>(record.sizez) / 2;
        record.minimapScale = 5;
    }

    static DayOfWeek dayOf(int32_t number) {
        // Tested before the cast, which would accept any number.
        if (number < 0 || number > 6) throw ArgumentException("days go from 0, which is Sunday, to 6");
        return static_cast<DayOfWeek>(number);
    }

    // A number for any other type of battle is ignored.
    static void setNumber(FieldData& field, int32_t number) {
        if (auto* const dungeon = dynamic_cast<NormalDungeonData*>(&field))
            dungeon->recommendedLevel = number;
        if (auto* const boss = dynamic_cast<BossDungeonData*>(&field)) boss->dayOfWeek = dayOf(number);
        if (auto* const daily = dynamic_cast<DailyDungeonData*>(&field)) daily->day = dayOf(number);
    }

    void addBattle(const CsvParser::Record& line) {
        const std::string id(line.at(0)), ground(line.at(6));
        // The copy has to come first, because makeField reads the collision file under the name of
        // the new field.
        copyGround(ground, id);
        const auto type = EnumUtil<BattleType>::Parse(std::string(line.at(2)), false);
        FieldData& record = *makeField(id, type).record;
        const bool hasOtherMap = line.size() > 7 && !line.at(7).empty();
        // Replaces what makeField set under the field's own name: there is a picture of the ground
        // or of the land, not of each battle.
        setMap(record, hasOtherMap ? std::string(line.at(7)) : ground);
        setNumber(record, parse<int32_t>(line.at(3)));
    }

    // --- Points ---

    static StoreMenuCategory goodsOf(std::string_view name) {
        const auto goods = EnumUtil<StoreMenuCategory>::Parse(name, false);
        // An empty cell means that somebody sells nothing. A cell with any text that gives None is
        // refused, even the word None itself.
        if (goods == StoreMenuCategory::None && !name.empty())
            throw ArgumentException(format("no goods are called {0}", name));
        return goods;
    }

    static AreaData& addArea(FieldData& field, int32_t number, const Vector3& pos, float angle) {
        // The list holds shared pointers, so the reference stays valid when the list grows. The
        // same goes for spawns and npcs.
        AreaData& area = *field.areas.edit().emplace_back(std::make_shared<AreaData>());
        area.area = number;
        area.pos = Vec3{pos.x, pos.y, pos.z};
        area.angle = angle;
        return area;
    }

    // The id that the field's first unit of its kind had before, the second one and so on; else a new one.
    uint64_t idOf(const FieldData& field, const SpawnPointData& spawn) {
        const auto isAlike = [&](const auto& each) {
            return each->spawnInfoId == spawn.spawnInfoId && each->boss == spawn.boss;
        };
        // Counts which one of its kind the new spawn is, so it has to be in the list already, with
        // race and boss set. For the second Wolf left is 2; the loop below brings it to 0 at the
        // second Wolf of the former record and takes that one's id. If there was only one before,
        // left stays at 1 and a new id is made. Units are thus matched by their order and not by
        // their place: one that is moved keeps its id.
        auto left = std::ranges::count_if(field.spawns, isAlike); // it is among them
        const auto before = before_.find(field.id.get());
        if (before != before_.end()) {
            for (const auto& each : before->second->spawns) {
                if (isAlike(each) && --left == 0) return each->monsterUid;
            }
        }
        // Repeats until the id is new. The set refuses an id that it has already, and keeps the
        // new one for the spawns to come.
        while (true) {
            const uint64_t id = Uid::genSpawn(spawn.boss ? Uid::AI | Uid::Boss : Uid::AI);
            if (used_.insert(id).second) return id;
        }
    }

    SpawnPointData& addSpawn(FieldData& field, const std::string& race, const Vector3& pos, float angle,
                             bool boss) {
        SpawnPointData& spawn = *field.spawns.edit().emplace_back(std::make_shared<SpawnPointData>());
        // A name with a dot is taken as it is and may point to another field's row. Without one
        // the field's own name goes before it: Wolf in WolfMeadow becomes WolfMeadow.Wolf.
        spawn.spawnInfoId =
            race.find('.') != std::string::npos ? race : format("{0}.{1}", field.id.get(), race);
        if (!levels_.contains(spawn.spawnInfoId))
            throw ArgumentException(format("SpawnInfoTable.csv has no {0}", spawn.spawnInfoId));
        // The nearest area above in the list, or 0 when there is none yet.
        spawn.area = field.areas.empty() ? 0 : field.areas.get().back()->area;
        spawn.pos = Vec3{pos.x, pos.y, pos.z};
        spawn.angle = angle;
        spawn.boss = boss;
        // Has to come after spawnInfoId and boss, by which idOf recognizes the unit.
        spawn.monsterUid = idOf(field, spawn);
        const bool isNeutral = dynamic_cast<const TeamArenaData*>(&field) != nullptr;
        spawn.teamFlag =
            isNeutral ? MonsterTeamFlagType::DropBox : static_cast<int32_t>(Uid::_monstersTeamFlag);
        // With several bosses the last one in the list counts.
        if (auto* const dungeon = dynamic_cast<QuestDungeonSingleBossData*>(&field); dungeon && boss)
            dungeon->bossId = spawn.monsterUid;
        return spawn;
    }

    // The level of the first unit of that race above it in the list, which may be in another field's rows.
    int32_t levelOf(const FieldData& field, const std::string& race) const {
        for (const auto& spawn : field.spawns) {
            const std::string_view id = spawn->spawnInfoId;
            // The dot belongs to the comparison: without it Wolf would also match
            // WolfMeadow.DireWolf. A race with no monster above it gets level 0.
            if (id.ends_with("." + race) && levels_.contains(std::string(id)))
                return levels_.at(std::string(id));
        }
        return 0;
    }

    NpcPointData& addNpc(FieldData& field, std::string_view type, const std::string& name, const Vector3& pos,
                         float angle, const std::string& who) {
        NpcPointData& npc = *field.npcs.edit().emplace_back(std::make_shared<NpcPointData>());
        npc.npcType = EnumUtil<NpcType>::Parse(type, false);
        if (npc.npcType == NpcType::WarpPointIn && field.type != BattleType::Field)
            throw ArgumentException("only open fields have gates: a dungeon's floors are areas");
        const bool isTower = npc.npcType == NpcType::CastleBattleTowerPoint; // its text goes by its id
        const std::string id = isTower ? name : format("{0}.{1}", field.id.get(), name);
        // The new point is in the list already, but its id is set only here, so findNpc sees the
        // points above it. The first IronVein keeps the plain id, and a repeated one gets a number
        // from createNewNpcId.
        npc.id = field.findNpc(id) ? field.createNewNpcId(id) : id;
        npc.arg = name;
        npc.pos = pos;
        npc.angle = angle;
        npc.operateDist = 3;
        npc.speed = 1;
        const bool isArea =
            npc.npcType == NpcType::ResourceSpawnArea || npc.npcType == NpcType::FishingSpawnArea;
        const bool yields = npc.npcType == NpcType::Resource || npc.npcType == NpcType::FishingPoint;
        // A point that yields something is named after its resource itself, while an area has the
        // resource in the cell for the race. That cell is then no race, which is why areas are
        // left out below.
        if (yields || isArea) npc.resourceId = isArea ? who : name;
        if (auto* const dungeon = dynamic_cast<ResourceDungeonData*>(&field);
            dungeon && npc.resourceId.present())
            dungeon->job = jobs_[*npc.resourceId];
        // A gate within its own field: arg, which was set to the point's name above, becomes the
        // field, and resourceId the full id of the target, such as Village.Cellar. The target may
        // stand further down, so needWays looks for it at the end. The other gates keep the name
        // of the field they lead to in arg.
        if (npc.npcType == NpcType::WarpPointIn && !who.empty()) {
            npc.arg = field.id;
            npc.resourceId = format("{0}.{1}", field.id.get(), who);
        } else if (!isArea) {
            npc.race = RaceType(who);
        }
        // levelOf looks only at monsters above, so the line of such an area has to stand below
        // those of its race.
        if (npc.npcType == NpcType::MonsterSpawnArea) npc.level = levelOf(field, who);
        if (npc.npcType == NpcType::NpcShop) npc.shopIconImage = TexturePath("icons/shops/" + who);
        return npc;
    }

    const std::filesystem::path folder_;
    // Sorted by name, so the fields are checked and written in that order and not in that of the
    // list.
    std::map<std::string, Field> fields_;
    std::map<std::string, std::shared_ptr<const FieldData>> before_; // what the files had
    std::map<std::string, int32_t> levels_;                          // of the rows in SpawnInfoTable
    std::map<std::string, JobType> jobs_;                            // that gather each resource
    std::set<uint64_t> used_;                                        // ids of units
};

int run(const std::vector<std::string>& args) {
    if (args.size() != 2) {
        std::cerr << usage;
        return 2;
    }
    // Needed before the maker is constructed, because its constructor already decodes the former
    // records.
    SerializerHelper::init(SerializerList());
    loadItemTypes(FileUtil::readText(std::filesystem::path(args[1]) / "ItemTypes.csv"));
    FieldMaker maker(args[1]);
    CsvParser parser(FileUtil::readText(args[0]));
    const CsvParser::Record* const header = parser.ParseLine();
    // A number in the fourth cell, where points have their column, shows that the list begins with
    // a point. Without this test that point would be taken for the header and silently lost.
    if (int32_t column = 0; header && header->size() > 3 && tryParse(header->at(3), column))
        throw Exception(args[0] + ", line 1: the names of the columns belong there");
    // A line with a single cell means that the parser found no commas in it.
    if (header && header->size() == 1)
        throw Exception(args[0] + ", line 1: commas have to divide its cells, and LF or CR LF its lines");
    int32_t number = 2;
    for (const CsvParser::Record* line; (line = parser.ParseLine()); ++number) {
        const auto refuse = [&](const std::string& why) {
            throw Exception(format("{0}, line {1}: {2}", args[0], number, why));
        };
        try {
            const auto isEmpty = [](std::string_view cell) { return cell.empty(); };
            // Spreadsheets leave lines with nothing but commas; they are passed over. A record
            // without any cells counts as empty as well.
            if (!std::ranges::all_of(*line, isEmpty)) maker.add(*line);
        } catch (const std::out_of_range&) {
            refuse("it has too few cells");
        } catch (const std::exception& e) {
            refuse(e.what());
        }
    }
    // The counter has not moved, so nothing came after the header, or there was no header either.
    if (number == 2) throw Exception(args[0] + " has no points, or its lines end as on old machines");
    maker.write();
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
