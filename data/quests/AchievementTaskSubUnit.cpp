/*
 * Groups the achievement rows of one task type and finds one by grade, by race or without a key.
 * The first row fixes the kind, and with it how addData builds the map key and which getData can
 * answer. The lookups by grade and race meet in find, which compares the key asked for with that
 * of the kind. The map holds pointers to the rows, so these must outlive the unit.
 */
#include "data/quests/AchievementTaskSubUnit.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/items/GradeType.h"
#include "data/quests/AchievementTable.h"

namespace game {

enum class AchievementTaskSubUnit::Key { None, Grade, Race };

struct AchievementTaskSubUnit::Kind {
    AchievementTaskType taskType;
    std::string_view name; // in the log
    Key key;

    static const Kind* of(AchievementTaskType taskType);
};

const AchievementTaskSubUnit::Kind* AchievementTaskSubUnit::Kind::of(AchievementTaskType taskType) {
    static constexpr Kind kinds[] = {
        {AchievementTaskType::BossDungeon, "AchievementTaskSubUnit_Bossdungeon", Key::Race},
        {AchievementTaskType::WorldBoss, "AchievementTaskSubUnit_WorldBoss", Key::Race},
        {AchievementTaskType::GuildRaid, "AchievementTaskSubUnit_GuildRaid", Key::Race},
        {AchievementTaskType::Mine, "AchievementTaskSubUnit_Mine", Key::Grade},
        {AchievementTaskType::Harvest, "AchievementTaskSubUnit_Harvest", Key::Grade},
        {AchievementTaskType::CraftGrade, "AchievementTaskSubUnit_CraftGrade", Key::Grade},
        {AchievementTaskType::VehicleGetGrade, "AchievementTaskSubUnit_VehicleGetGrade", Key::Grade},
        {AchievementTaskType::PetGetGrade, "AchievementTaskSubUnit_PetGetGrade", Key::Grade},
        {AchievementTaskType::FishGetGrade, "AchievementTaskSubUnit_FishGetGrade", Key::Grade},
        {AchievementTaskType::None, "AchievementTaskSubUnit_Single", Key::None}, // all others
    };
    // The search stops before the last entry, so a miss returns the iterator to that entry:
    // KillMonster, for instance, gets the Single kind. The entry for None therefore has to stay
    // last.
    return std::ranges::find(std::begin(kinds), std::end(kinds) - 1, taskType, &Kind::taskType);
}

AchievementTaskSubUnit::AchievementTaskSubUnit(const AchievementData& first)
    : kind_(Kind::of(first.taskType)) {
    addData(first);
}

void AchievementTaskSubUnit::addData(const AchievementData& row) {
    // Stays empty for Key::None, so that a second row collides with the first and is refused.
    std::string key;
    if (kind_->key == Key::Race) key = row.taskReq.get();
    if (kind_->key == Key::Grade) {
        GradeType grade{};
        if (!EnumUtil<GradeType>::TryParse(row.taskReq, false, grade)) {
            Logger::Error(format("{0} : taskReq error {1}", kind_->name, row.taskReq));
            return;
        }
        // Written back from the parsed value, so that the key is spelled just as
        // getData(GradeType) spells it.
        key = EnumUtil<GradeType>::ToString(grade);
    }
    // emplace leaves a key that is present alone, so the first row stays and only a duplicate gets
    // to the messages below.
    if (rows_.emplace(key, &row).second) return;
    const std::string type = EnumUtil<AchievementType>::ToString(row.type);
    if (kind_->key == Key::None) {
        Logger::Error(format("{0} : There are two or more {1} by taskType {2}", kind_->name, type,
                             EnumUtil<AchievementTaskType>::ToString(row.taskType)));
    } else {
        Logger::Error(
            format("{0} : There are two or more {1} by taskReq {2}", kind_->name, type, row.taskReq));
    }
}

const AchievementData* AchievementTaskSubUnit::getData() const {
    // A unit of this kind has its row from the constructor on, as the empty key needs no parsing.
    // So begin() can be read without a test for an empty map.
    if (kind_->key == Key::None) return rows_.begin()->second;
    Logger::Error(format("{0} getData Error ", kind_->name));
    return nullptr;
}

const AchievementData* AchievementTaskSubUnit::getData(GradeType grade) const {
    return find(Key::Grade, EnumUtil<GradeType>::ToString(grade));
}

const AchievementData* AchievementTaskSubUnit::getData(int32_t grade) const {
    return getData(GradeType{grade});
}

const AchievementData* AchievementTaskSubUnit::getData(const RaceType& race) const {
    return find(Key::Race, race.rtype());
}

const AchievementData* AchievementTaskSubUnit::getData(std::string_view subType) const {
    if (kind_->key == Key::Grade) return getData(EnumUtil<GradeType>::Parse(subType, false));
    // Hands over the unit's own key, so that the comparison in find holds for a race. For a kind
    // without a key, find logs and returns null.
    return find(kind_->key, std::string(subType));
}

const AchievementData* AchievementTaskSubUnit::find(Key key, const std::string& subType) const {
    if (kind_->key == Key::None) {
        Logger::Error(format("{0} getData<T> Error : {1}", kind_->name, rows_.begin()->second->id));
        return nullptr;
    }
    // A race asked of a unit that is keyed by grade counts as not found: null, without a log
    // entry.
    const auto row = kind_->key == key ? rows_.find(subType) : rows_.end();
    return row == rows_.end() ? nullptr : row->second;
}

} // namespace game
