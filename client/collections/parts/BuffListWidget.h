#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/widgets/guards/TooltipWidget.h"
#include "core/values/Amount.h"
#include "data/abilities/MonsterAbilityType.h"

namespace game {

class RaceType;
class SkillBuffUnit;

// What several buffs of one ability come to.
struct BuffSum {
    float rate = 0, points = 0;

    void add(const Amount& amount);
    std::string text() const;  // "5%, 3"
    std::string gains() const; // the same without what is taken away; empty for none
};

// An ability, and all that brings it.
struct BuffLine {
    struct Source {
        int32_t id;
        BuffSum sum;
    };

    MonsterAbilityType ability;
    BuffSum sum;
    std::vector<Source> sources;
};

// A buff of BuffListWidget. Holding it tells more.
class BuffListItem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_abilname, tmp_val;

    void Set(const RaceType& race, const BuffLine& line, const std::string& value,
             std::function<void()> onHold);
    void onCreate() override;
    COMPONENT

private:
    std::function<void()> onHold_;
};

class BuffDetailElem : public Component {
public:
    Ref<Label> tmp_name, tmp_abiltype, tmp_amount;
    COMPONENT
};

// What brings an ability, and how much of it each.
class BuffDetailToolTip : public TooltipWidget {
public:
    using NameOf = std::function<std::string(int32_t id)>;

    Ref<SmartGrid> grid; // BuffDetailElem

    void Show(const RaceType& race, const BuffLine& line, const NameOf& nameOf);
    COMPONENT
};

// All that complete collections of a kind bring the character, by ability.
class BuffListWidget : public WidgetBase {
public:
    Ref<SmartGrid> grid; // BuffListItem
    Ref<BuffDetailToolTip> tooltip;
    Ref<SceneObject> nothing; // shown in place of an empty list

    const std::vector<BuffLine>& lines() const { return lines_; } // as they were shown last

    void DoInvalidate() override;
    COMPONENT

protected:
    // Gives all buffs to `add`, those of one source after each other.
    using Add = std::function<void(int32_t id, const SkillBuffUnit& buff)>;
    virtual void collect(const Add& add) const = 0;
    virtual std::string nameOf(int32_t id) const = 0;
    virtual std::string valueOf(const BuffSum& sum) const { return sum.text(); }

private:
    void add(int32_t id, const SkillBuffUnit& buff);

    std::vector<BuffLine> lines_;
};

} // namespace game
