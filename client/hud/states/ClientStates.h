#pragma once

#include "battle/states/IMonsterStateView.h"
#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class FamilyData;
class MonsterStateData;

// What changes a hero's abilities without being a state of his unit. All of it is good.
class ClientStateView : public IMonsterStateView {
public:
    bool ShowPlus() const override { return false; }
    bool IsGood() const override { return true; }
    int32_t ItemSkillBuffType() const override { return 0; }
    const List<SkillBuffUnit>& Units() const override;
    const MonsterShield* Shield() const override { return nullptr; }
    MonsterStateType StateType() const override { return MonsterStateType::None; }
    float KeepTime() const override { return 0; }
    void AppendDesc(std::string&) const override {}
};

// What a member of the hero's family brings him.
class FamilyBuffState : public ClientStateView {
public:
    explicit FamilyBuffState(const FamilyData& data) : data_(data) {}
    TexturePath Icon() const override;
    std::string NameCategory() const override { return "familybuffs"; }
    std::string NameKey() const override;
    const List<SkillBuffUnit>& Units() const override;

private:
    const FamilyData& data_;
};

// A buff that the server gives to the hero.
class SystemBuffState : public ClientStateView {
public:
    SystemBuffState(MonsterStateType type, List<SkillBuffUnit> units);
    TexturePath Icon() const override;
    std::string NameCategory() const override { return "monsterstatetype"; }
    std::string NameKey() const override;
    const List<SkillBuffUnit>& Units() const override { return units_; }
    MonsterStateType StateType() const override { return type_; }

private:
    const MonsterStateType type_;
    const List<SkillBuffUnit> units_;
    const MonsterStateData* data_; // null without a row
};

// More experience for many players of many classes.
class ChaosDungeonExpBonusState : public ClientStateView {
public:
    ChaosDungeonExpBonusState(int32_t clientNum, int32_t raceTypeNum)
        : clientNum_(clientNum), raceTypeNum_(raceTypeNum) {}
    TexturePath Icon() const override;
    std::string NameCategory() const override { return "chaosexpbonus"; }
    std::string NameKey() const override { return "statetitle"; }
    void AppendDesc(std::string& builder) const override;

private:
    const int32_t clientNum_, raceTypeNum_;
};

} // namespace game
