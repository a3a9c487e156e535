#pragma once

#include <cstdint>
#include <string>

#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

class MonsterShield;
class TexturePath;

// What windows show of a state, or of anything else that looks like one.
class IMonsterStateView {
public:
    virtual ~IMonsterStateView() = default;

    virtual TexturePath Icon() const = 0;
    virtual bool ShowPlus() const = 0;
    virtual std::string NameCategory() const = 0;
    virtual std::string NameKey() const = 0;
    virtual bool IsGood() const = 0;
    virtual int32_t ItemSkillBuffType() const = 0;
    virtual const List<SkillBuffUnit>& Units() const = 0;
    virtual const MonsterShield* Shield() const = 0; // null for none
    virtual MonsterStateType StateType() const = 0;
    virtual float KeepTime() const = 0;                      // seconds left
    virtual void AppendDesc(std::string& builder) const = 0; // what else it has to say
};

} // namespace game
