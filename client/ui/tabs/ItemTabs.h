#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/tabs/TabMenu.h"

namespace game {

// Tabs that choose among items: by grade, by strengthening, by tier.

class TabMenuGrade : public TabMenu {
public:
    Ref<IGradeMark> grade; // may be absent
    bool useHighQualityIcon = false;

    GradeType Grade() const; // None without a mark
    void setGrade(GradeType value);
    COMPONENT
};

class TabMenuStrengthen : public TabMenu {
public:
    void setStrengthen(int32_t value); // "+7"
    COMPONENT
};

class TabMenuTier : public TabMenu {
public:
    void setTier(int32_t value);
    COMPONENT
};

// One grade, for a TabMenuGroupWidget.
class TabDataGrade : public ITabDataOf<TabMenuGrade> {
public:
    using List = std::vector<std::shared_ptr<TabDataGrade>>;

    const GradeType grade;

    explicit TabDataGrade(GradeType grade) : grade(grade) {}
    std::string getText() const override; // "UR"
    void initNotifier(TabMenu& tab, INotifierWidget* notifier) override;

    static const List& Grades(); // C to UR
    // The grades from Min to Max.
    static List getGradesRange(GradeType Min, GradeType Max);
};

// One strengthen level, for a TabMenuGroupWidget.
class TabDataStrengthen : public ITabDataOf<TabMenuStrengthen> {
public:
    const int32_t strengthen;

    explicit TabDataStrengthen(int32_t v) : strengthen(v) {}
    std::string getText() const override; // "+7"
};

// One tier, for a TabMenuGroupWidget.
class TabDataTier : public ITabDataOf<TabMenuTier> {
public:
    const int32_t tier;

    explicit TabDataTier(int32_t v) : tier(v) {}
    std::string getText() const override; // its mark, "0" for none
};

} // namespace game
