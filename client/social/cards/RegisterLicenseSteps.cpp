/*
 * Asks the questions of the registration, one component for each page. A page keeps its answer in
 * a member, and a tap on a grid changes that member and fills the grid again from it. The window
 * calls onOpen when a page comes up and checkNext before it goes on. Pages also depend on each
 * other through the window: the address list follows the chosen nation, and the last page gathers
 * all answers into a card.
 */
#include "client/social/cards/RegisterLicenseSteps.h"

#include <algorithm>
#include <numeric>

#include "client/social/cards/LicenseWidget.h"
#include "client/social/cards/RegisterLicenseWindow.h"
#include "client/social/cards/RegisterLicense_Photo.h"
#include "client/texts/MonsterDescTool.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/marks/NationWidget.h"
#include "data/presentation/LicenseAttrTable.h"
#include "data/social/NationTable.h"

namespace game {

AUTHORED(RegisterLicenseStep, Component, optional(Btn_Prev), optional(Btn_Next), optional(Btn_Confirm))
AUTHORED(RegisterLicense_Gender, RegisterLicenseStep, male, female, etc)
AUTHORED(RegisterLicense_Age, RegisterLicenseStep, rows<TabMenu>(grid))
AUTHORED(RegisterLicense_Nation, RegisterLicenseStep, rows<NationWidget>(grid))
AUTHORED(RegisterLicense_Address, RegisterLicenseStep, rows<TabMenu>(grid))
AUTHORED(RegisterLicense_Prefs, RegisterLicenseStep, rows<RegisterLicense_PrefsItem>(grid))
AUTHORED(RegisterLicense_Check, RegisterLicenseStep, license)
AUTHORED(RegisterLicense_PrefsItem, TabMenu, icon, tmp_name)

const RegisterLicenseWindow& RegisterLicenseStep::window() const {
    // The result is not tested, so a step has to sit somewhere below a RegisterLicenseWindow.
    return *object()->getInParents<RegisterLicenseWindow>();
}

static bool needChoice(bool isChosen, const char* otherwise) {
    if (!isChosen) Toast::ShowMsg(Toast::Key(otherwise));
    return isChosen;
}

// --- Gender ---

void RegisterLicense_Gender::onCreate() {
    tabs_.init({male, female, etc});
    // Nothing is chosen at the start, so that selected() gives -1 and the player has to decide for
    // himself.
    tabs_.setSelected(nullptr);
}

// The answer is the position in the order given to init: male 0, female 1, etc 2.
int8_t RegisterLicense_Gender::selected() const {
    const auto chosen = std::ranges::find(tabs_.tabs, tabs_.selected(), &Ref<TabMenu>::get);
    return tabs_.selected() ? static_cast<int8_t>(chosen - tabs_.tabs.begin()) : int8_t{-1};
}

bool RegisterLicense_Gender::checkNext() {
    if (selected() < 0) Toast::ShowMsg(hint("registerlicense.selectgender"));
    return selected() >= 0;
}

// --- Age ---

std::string RegisterLicense_Age::buildString(int32_t index) {
    // Eight limits make nine ranges. Index 1 gives "~10", 2 gives "11~15" (one above the limit
    // before it, up to its own), 8 gives "41~45", and 9 or more gives "46~".
    constexpr auto last = static_cast<int32_t>(std::size(ageRange));
    if (index <= 0) return "-";
    if (index == 1) return format("~{0}", ageRange[0]);
    if (index > last) return format("{0}~", ageRange[last - 1] + 1);
    return format("{0}~{1}", ageRange[index - 2] + 1, ageRange[index - 1]);
}

// Range 0 matches no cell, as the cells count from 1, so select(0) draws the grid with nothing
// marked.
void RegisterLicense_Age::select(uint8_t range) {
    selected_ = range;
    // One cell more than there are limits, for the open range at the end: 1 to 9.
    std::vector<uint8_t> ranges(std::size(ageRange) + 1);
    std::iota(ranges.begin(), ranges.end(), uint8_t{1});
    grid->SetData<TabMenu>(ranges, [this](uint8_t each, TabMenu& cell) {
        cell.setText(buildString(each));
        cell.setSelected(each == selected_);
        cell.callback = [this, each](TabMenu&) { select(each); };
    });
}

bool RegisterLicense_Age::checkNext() {
    return needChoice(selected_ != 0, "registerlicense.selectage");
}

// --- Nation ---

void RegisterLicense_Nation::onOpen() {
    refresh();
    // Done here and not in refresh(), so that a tap on a nation does not send the list back to its
    // start.
    grid->setPos(0);
}

void RegisterLicense_Nation::refresh() {
    const auto nations = Data::LoadedTable<NationTable>().GetNations();
    grid->SetData<NationWidget>(nations, [this](Nationality each, NationWidget& cell) {
        cell.Set(each);
        cell.SetSelected(each == selected_);
        cell.SetCallback([this](Nationality chosen) {
            selected_ = chosen;
            refresh();
        });
    });
}

bool RegisterLicense_Nation::checkNext() {
    return needChoice(selected_ != Nationality::None, "registerlicense.selectnation");
}

void RegisterLicense_Nation::AutoSelect() {
    const auto nations = Data::LoadedTable<NationTable>().GetNations();
    // With an empty table the earlier choice stays, and checkNext still holds the player back if
    // there was none.
    if (!nations.empty()) selected_ = nations.front();
    refresh();
}

// --- Address ---

void RegisterLicense_Address::onOpen() {
    // A key belongs to the nation it was chosen under, which may have changed since, so it is
    // dropped before the new list is drawn.
    selected_.clear();
    addresses_ = SystemDescTool::GetAddressList(window().nation->selected());
    refresh();
    grid->setPos(0);
}

void RegisterLicense_Address::refresh() {
    grid->SetData<TabMenu>(addresses_, [this](const auto& address, TabMenu& cell) {
        cell.setText(address.second);
        cell.setSelected(address.first == selected_);
        // The key is copied into the callback, because addresses_ is replaced each time the page
        // opens.
        cell.callback = [this, key = address.first](TabMenu&) {
            selected_ = key;
            refresh();
        };
    });
}

bool RegisterLicense_Address::checkNext() {
    return needChoice(!selected_.empty(), "registerlicense.selectaddress");
}

void RegisterLicense_Address::AutoSelect() {
    // Relies on the list that onOpen has filled; before that there is nothing to pick and the
    // choice stays empty.
    if (!addresses_.empty()) selected_ = addresses_.front().first;
    refresh();
}

// --- What he likes ---

void RegisterLicense_Prefs::refresh() {
    // Ids travel as single bytes, so those of the table must lie between 0 and 255.
    std::vector<uint8_t> ids;
    for (const LicenseAttrData* const row : Data::LoadedTable<LicenseAttrTable>().GetAll())
        ids.push_back(static_cast<uint8_t>(row->id));
    grid->SetData<RegisterLicense_PrefsItem>(ids, [this](uint8_t id, RegisterLicense_PrefsItem& cell) {
        cell.Set(id);
        cell.setSelected(std::ranges::count(selected_, id) > 0);
        cell.callback = [this, id](TabMenu&) { toggle(id); };
    });
}

void RegisterLicense_Prefs::toggle(uint8_t id) {
    // Erasing nothing means that the id was not chosen yet, so it is added at the end. From 1 2 3
    // 4 5, a tap on 6 leaves 2 3 4 5 6, while a tap on 3 leaves 1 2 4 5.
    if (std::erase(selected_, id) == 0) selected_.push_back(id);
    if (selected_.size() > mostPrefs) selected_.erase(selected_.begin());
    refresh();
}

// Takes the first five rows of the table, or fewer if it is shorter. The page has no checkNext of
// its own, so a player may also go on with none.
void RegisterLicense_Prefs::AutoSelect() {
    selected_.clear();
    for (const LicenseAttrData* const row : Data::LoadedTable<LicenseAttrTable>().GetAll()) {
        if (selected_.size() < mostPrefs) selected_.push_back(static_cast<uint8_t>(row->id));
    }
    refresh();
}

void RegisterLicense_PrefsItem::Set(int32_t id) {
    const LicenseAttrData* const row = Data::LoadedTable<LicenseAttrTable>().Get(id);
    GUIHelper::setSprite(icon, row ? row->icon : TexturePath());
    // The name is emptied as well, so that a cell used before does not keep its old text.
    tmp_name->setText(row ? MonsterDescTool::BuildPrefName(id) : "");
}

// --- The card ---

void RegisterLicense_Check::onOpen() {
    // Built anew at each opening, so changes made after going back show up here.
    const auto [avatar, card] = window().makeTempLicenseInfo(mine());
    license->Set(avatar, card);
    // Must follow Set, which draws the avatar with photo id 0; the picked picture is laid over
    // that.
    if (Texture* const photo = window().photo->tex()) license->avatar->Photo->SetTex(photo);
}

} // namespace game
