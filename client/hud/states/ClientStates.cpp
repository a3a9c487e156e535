/*
 * Gives the states shown on the client their icon, name key, buff units and description, each from
 * its own source: a family row, a state from the server or the numbers of a chaos dungeon. Tables
 * and parameters may be absent, and then an icon is empty and a description gains nothing.
 */
#include "client/hud/states/ClientStates.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/generic/EnumUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/presentation/ImgTable.h"
#include "data/social/FamilyTable.h"
#include "data/states/MonsterStateTable.h"

namespace game {

const List<SkillBuffUnit>& ClientStateView::Units() const {
    static const List<SkillBuffUnit> none;
    // Callers get a reference, so the empty list must outlive the call. One static list serves all
    // states without units.
    return none;
}

// --- Family ---

TexturePath FamilyBuffState::Icon() const {
    return data_.relationicon;
}
std::string FamilyBuffState::NameKey() const {
    return toText(data_.id);
}
const List<SkillBuffUnit>& FamilyBuffState::Units() const {
    return data_.buffs;
}

// --- From the server ---

static const MonsterStateData* rowOf(MonsterStateType type) {
    const auto* const table = Data::GetTable<MonsterStateTable>();
    // Null both when the table is absent and when it has no such row, so users of the result need
    // a single test.
    return table ? table->Get(type) : nullptr;
}

SystemBuffState::SystemBuffState(MonsterStateType type, List<SkillBuffUnit> units)
    : type_(type), units_(std::move(units)), data_(rowOf(type)) {}
TexturePath SystemBuffState::Icon() const {
    return data_ ? data_->icon : TexturePath();
}
std::string SystemBuffState::NameKey() const {
    // Made from the type and not from the row, so a state without a row still has a name.
    return EnumUtil<MonsterStateType>::ToString(type_);
}

// --- A chaos dungeon ---

TexturePath ChaosDungeonExpBonusState::Icon() const {
    const auto* const table = Data::GetTable<ImgTable>();
    const ImgData* const row = table ? table->Get("chaosexpbonus") : nullptr;
    // A missing row gives an empty path, just as a missing table does.
    return row ? row->img : TexturePath();
}

void ChaosDungeonExpBonusState::AppendDesc(std::string& builder) const {
    const auto* const parameters = Data::GameParameters();
    if (!parameters) return;
    const ChaosDungeonParameters& rates = parameters->chaosDungeon;
    const auto add = [&](const char* key, int32_t count, float rate) {
        // The line break goes before a line and only if there is text already. An empty builder
        // ends up as two lines with one break between them, and earlier text is kept apart from
        // the first.
        if (!builder.empty()) builder += '\n';
        builder += LocalStringMgr::getFormat("chaosexpbonus", key, {count, GUIHelper::buildPercent(rate, 1)});
    };
    // The count serves twice, as a number in the text and as the key to its bonus rate.
    add("clientnum", clientNum_, rates.GetExpBonusRateByClientNum(clientNum_));
    add("racetypes", raceTypeNum_, rates.GetExpBonusRateByRaceTypes(raceTypeNum_));
}

} // namespace game
