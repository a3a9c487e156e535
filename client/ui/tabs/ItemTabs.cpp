/*
 * Fills tabs that stand for a grade, a strengthen level or a tier. The data classes supply the
 * text, and the grade data also sets the picture on its tab. The grade entries are made once and
 * shared by all lists handed out.
 */
#include "client/ui/tabs/ItemTabs.h"

#include "client/ui/helpers/GUIHelper.h"
#include "data/items/GradeType.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TabMenuGrade, TabMenu, optional(grade), useHighQualityIcon)
AUTHORED(TabMenuStrengthen, TabMenu)
AUTHORED(TabMenuTier, TabMenu)

GradeType TabMenuGrade::Grade() const {
    // Without a mark the tab can't hold a grade: setGrade does nothing and this gives None.
    return grade ? grade->Grade() : GradeType::None;
}
void TabMenuGrade::setGrade(GradeType value) {
    if (grade) grade->Set(value, useHighQualityIcon);
}

void TabMenuStrengthen::setStrengthen(int32_t value) {
    setText(GUIHelper::getStrengthenString(value));
}

void TabMenuTier::setTier(int32_t value) {
    setText(GUIHelper::getTierString(value));
}

// --- Data ---

std::string TabDataGrade::getText() const {
    return toText(grade);
}

void TabDataGrade::initNotifier(TabMenu& tab, INotifierWidget*) {
    // Throws std::bad_cast for a tab of another class, so these data need tabs of their TabType.
    dynamic_cast<TabMenuGrade&>(tab).setGrade(grade);
}

std::string TabDataStrengthen::getText() const {
    return GUIHelper::getStrengthenString(strengthen);
}

std::string TabDataTier::getText() const {
    return GUIHelper::getTierString(tier);
}

const TabDataGrade::List& TabDataGrade::Grades() {
    static const List grades = [] {
        List all;
        for (const GradeType grade : {GradeType::C, GradeType::B, GradeType::A, GradeType::S, GradeType::RS,
                                      GradeType::U, GradeType::UR}) {
            all.push_back(std::make_shared<TabDataGrade>(grade));
        }
        return all;
    }();
    return grades;
}

TabDataGrade::List TabDataGrade::getGradesRange(GradeType Min, GradeType Max) {
    // Copies the pointers only. As isSame compares addresses, a grade counts as the same in every
    // range taken from here.
    List range = Grades();
    // Both ends are kept, by the numeric order of the enumeration; a Min above Max gives an empty
    // list.
    std::erase_if(range, [=](const auto& each) { return each->grade < Min || each->grade > Max; });
    return range;
}

} // namespace game
