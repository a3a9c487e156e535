/*
 * Looks through loaded tables for rows that can be read but will hardly work in play, and logs a
 * warning for each. Every row type has its own nameDoubts overload with its rules, and a template
 * runs the fitting one over all rows of a table. A Doubts object per table collects the findings
 * and limits how many reach the log. Nothing is changed or rejected.
 */
#include "data/loading/TableDoubts.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/characters/ChrTable.h"
#include "data/craft/CraftTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/DungeonData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/presentation/ImgTable.h"
#include "data/quests/QuestTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/MonsterStateTable.h"
#include "data/store/StoreTable.h"

namespace game {

namespace {

// What is doubtful in one table. One from elsewhere may have thousands of such cells, which would leave the
// log no room for anything else.
class Doubts {
public:
    // Keeps only a view of the name, so the text must outlive the object; the callers here pass
    // literals.
    explicit Doubts(std::string_view table) : table_(table) {}
    Doubts(const Doubts&) = delete;
    // Sums up what was held back: after 25 doubts, 10 have been logged and this names 15 more.
    // Copying is deleted, as a copy would log the sum twice.
    ~Doubts() {
        if (count_ > most) Logger::Warning(format("[{0}] and so in {1} more places", table_, count_ - most));
    }
    void tell(const std::string& doubt) {
        // Counts on beyond the limit, because the destructor needs the full number.
        if (++count_ <= most) Logger::Warning(format("[{0}] {1}", table_, doubt));
    }

private:
    static constexpr int32_t most = 10;
    const std::string_view table_;
    int32_t count_ = 0;
};

} // namespace

static void nameDoubts(const StoreData& offer, Doubts& doubts) {
    const StorePriceInfo& price = offer.priceInfo;
    // Payment in materials with an empty list costs nothing, whatever the price says.
    const bool asksForNothing = price.paymentType == RewardType::Material && price.materialItemTypes.empty();
    // Offers without payment and those for cash are left out, as are offers with a restrictLimit
    // below.
    const bool isPriced = price.paymentType != RewardType::None && price.paymentType != RewardType::Cash;
    if (isPriced && offer.restrictLimit == 0 && (price.price == 0 || asksForNothing))
        doubts.tell(offer.id + ": it has no price, so nobody can buy it, or all have it for nothing");
    for (const Maybe<PeriodDateTime>& end : {offer.periodStart, offer.periodEnd}) {
        using enum PeriodDateTime::PeriodType;
        // An end that is present but holds no usable value: negative seconds for a weekly one, the
        // default date for any other. Start and end are looked at separately, so one offer can be
        // told twice.
        if (end.present() &&
            (end->periodType == OnWeek ? end->secsOfDay < 0 : end->dateTime == DateTimeOffset()))
            doubts.tell(offer.id + ": its period is like Monday;0900, or 2026-10-30");
    }
}
static void nameDoubts(const CraftData& recipe, Doubts& doubts) {
    for (const CraftMaterial& each : recipe.materials) {
        if (each.count == 0) doubts.tell(format("{0} takes no {1}", recipe.id, each.type));
    }
}
static void nameDoubts(const SpawnInfoData& unit, Doubts& doubts) {
    if (unit.level < 1) doubts.tell(format("{0} has no level", unit.GetId()));
    const ChrData* const race = Data::GetChrData(unit.race);
    // Rewards are taken as the sign that a unit is there to be fought.
    const bool isPrey = !unit.rewardIds.empty();                             // and nobody to protect
    // An unknown race ends the check here, before the pointer is used, and so is not reported.
    const bool shallStrike = isPrey && race && race->GetSkillId() != "None"; // as a chest does not
    if (shallStrike && Data::SkillTable()->GetSkills(race->GetSkillId()).empty())
        doubts.tell(format("{0}: its race has no rows in SkillTable, so it never strikes", unit.GetId()));
}
static void nameDoubts(const ItemData& item, Doubts& doubts) {
    if (!item.disabled && !item.model())
        doubts.tell(format("{0} has no row in ItemModelTable, so it has no picture", item.strId));
}
// A single number stands for both levels. The story goes on at any, but opens contents by its quests'
// numbers.
static void nameDoubts(const QuestData& quest, Doubts& doubts) {
    // Quest 40 after quest 50 is told, quest 50 after quest 40 is not.
    if (quest.category == QuestCategory::Main && quest.id < quest.preQuest)
        doubts.tell(format("Quest {0} follows quest {1}: what that has opened may close again", quest.id,
                           quest.preQuest));
    // The upper level has to be above the lower: 30 to 30 is told, 30 to 31 is not. A lower level
    // of 0 sets no limit and is passed over.
    if (quest.category != QuestCategory::Main && quest.levelMin != 0 && quest.levelMin >= quest.levelMax)
        doubts.tell(
            format("Quest {0} is only for levels from {1} to {2}", quest.id, quest.levelMin, quest.levelMax));
}
// Players are only led to the first one of each day.
static void nameDoubts(const FieldData& field, Doubts& doubts) {
    const FieldTable& fields = *Data::FieldTable();
    // Starts as the field itself, so a field that is neither a boss nor a daily dungeon passes the
    // comparison at the end.
    const FieldData* ofDay = &field;
    if (const auto* const boss = dynamic_cast<const BossDungeonData*>(&field))
        ofDay = fields.GetBossDungeonOfDayOfWeek(boss->dayOfWeek);
    if (const auto* const daily = dynamic_cast<const DailyDungeonData*>(&field))
        ofDay = fields.findDailyDungeonByDay(daily->day);
    // Compares addresses and not ids, so the lookups must return the table's own row, not a copy.
    if (ofDay != &field) doubts.tell(format("{0} never opens, as {1} has the same day", field.id, ofDay->id));
}
// Whether the unit's health starts the skill, which it does again in each frame until the skill cools down.
static bool startsEndlessly(const SkillData& skill) {
    if (skill.triggerType != MonsterSkillTriggerType::HpTrigger &&
        skill.triggerType != MonsterSkillTriggerType::LowHpOrDeadTrigger)
        return false;
    // The row of level 1 decides for all levels of the skill: if it has a cooltime of 5, a row of
    // level 3 with 0 is not told. Without such a row, the skill's own cooltime counts.
    const auto* const first = Data::SkillTable()->GetSkillByLevel(skill.raceType, skill.skillType, 1);
    return (first ? first : &skill)->cooltime <= 0; // levels may have their own
}
// Only its row says what a state stops, and shows it.
static void nameDoubts(const SkillData& skill, Doubts& doubts) {
    if (startsEndlessly(skill))
        doubts.tell(skill.GetId() + " has no cooltime, so it starts anew many times a second");
    // Any of the three operations may be absent, or present without a state.
    for (const auto& part : {skill.oper0, skill.oper1, skill.operSelf}) {
        if (!part || !part->abnormalStateOp.present()) continue;
        const SkillAbnormalStateOpData& given = *part->abnormalStateOp;
        // Both states need a row in MonsterStateTable, but only abnormalStateType2 is also checked
        // for a picture below.
        for (const MonsterStateType state : {given.abnormalStateType2, given.onBeAttackedStateType}) {
            if (state > MonsterStateType::None && !Data::MonsterStateTable()->Get(state))
                doubts.tell(
                    format("{0}: MonsterStateTable has no {1}, so it stops nothing and has no picture",
                           skill.GetId(), state));
        }
        const MonsterStateType state = given.abnormalStateType2;
        const std::string picture = "abnormalStateOp_" + toText(state);
        // The image is looked up by the state's text behind a fixed prefix, so renaming a state
        // means renaming its row in ImgTable.
        if (state > MonsterStateType::None && !Data::LoadedTable<ImgTable>().getFieldImg(picture))
            doubts.tell(format("{0}: ImgTable has no {1}, which tells players what monsters do",
                               skill.GetId(), picture));
    }
}
static void nameDoubts(const SkillTreeData& skill, Doubts& doubts) {
    if (Data::LoadedTable<SkillLevelValueTable>().getMaxLevel(&skill) == 0)
        doubts.tell(skill.GetId() + " has no levels in SkillLevelValueTable, so nobody can learn it");
    for (const int32_t required : skill.reqSkills) {
        // A 0 is an empty place in the list. Others are looked up within the skill's own raceType,
        // so a skill of another race does not fulfil them.
        if (required != 0 && !Data::SkillTreeTable()->GetSkill(skill.raceType, required))
            doubts.tell(format("{0} needs {1}, which has no row here", skill.GetId(), required));
    }
}
// Picks the overload by the type of the rows, so a further table needs one for its row type. The
// Doubts live as long as the loop, which gives each table its own limit and puts the sum right
// after its doubts.
template <class Rows>
static void nameDoubts(std::string_view table, const Rows& rows) {
    Doubts doubts(table);
    for (const auto* const row : rows) nameDoubts(*row, doubts);
}

// Call it once all tables are registered: rows are checked against other tables, among them
// MonsterStateTable, ImgTable and SkillLevelValueTable, which are not listed here themselves.
void nameTableDoubts() {
    nameDoubts("FieldTable", Data::FieldTable()->GetAll());
    nameDoubts("QuestTable", Data::QuestTable()->GetAll());
    nameDoubts("StoreTable", Data::StoreTable()->GetAll());
    nameDoubts("CraftTable", Data::LoadedTable<CraftTable>().GetAll());
    nameDoubts("ItemTable", Data::ItemTable()->GetAll());
    nameDoubts("SkillTable", Data::SkillTable()->GetAll());
    nameDoubts("SkillTreeTable", Data::SkillTreeTable()->GetAll());
    nameDoubts("SpawnInfoTable", Data::LoadedTable<SpawnInfoTable>().GetAll());
}

} // namespace game
