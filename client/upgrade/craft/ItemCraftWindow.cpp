/*
 * Lists the recipes of each job and keeps track of the chosen one. Show calls prepare, which
 * settles the tabs; from there control runs through onTab, RefreshSubTabs and onSubTab to
 * buildFilteredCraftDatas, which asks RecipeList and fills the grid. The opening recipe travels
 * along this path in opening_, the choice stays in selected_, and the way back from a material's
 * recipe lies in craftMaterialStackList_. prepare must have run before anything is filtered, as it
 * creates the recipe list and the filter.
 */
#include "client/upgrade/craft/ItemCraftWindow.h"

#include <algorithm>

#include "client/hud/guides/GameGuideMgr.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/news/badges/LocalSavedNotifier.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/craft/ItemCraftDataWidget.h"
#include "client/upgrade/craft/ItemCraftMaterial.h"
#include "core/generic/EnumUtil.h"
#include "data/characters/ChrData.h"
#include "data/characters/levels/LevelTable.h"
#include "data/craft/CraftTable.h"

namespace game {

AUTHORED(ItemCraftWindow, WidgetWindow, tabs, subtabs, tabSort, rows<ItemCraftDataWidget>(craftGrid),
         within(objFilter, rows<ItemCraftFilterElement>(filterGrid)), optional(objExitFilter), Btn_Filter,
         optional(Btn_MyClassItemType), tmpLevelJobName, imgJobIcon, imgSliderJobExp, tmpJobLevel,
         within(craftWnd, craftItem, tmp_resultName, tmp_type, tmp_prob, tmp_flags, tmp_flagsprob, grades,
                rows<ItemGradeWidget>(gradeGrid), ability, rows<ItemCraftMaterial>(materialGrid), countSlider,
                Btn_Craft, priceWidget, noExp),
         empty, optional(btnPrevCraftMaterial), optional(tmpPrevCraftMaterial), MaxEquipCraftableCount,
         makingEffect, objScreenLock, eff, effSlider, notNegative(effSliderTime), effSliderCurve, curveExp,
         resultWindow, tmpExpText, imgExpGauge)

std::string ItemCraftWindow::TabData::getText() const {
    return MonsterDescTool::BuildJobName(job);
}
std::string ItemCraftWindow::SubTabData::getText() const {
    return jobType == JobType::Event ? SpecialInfoManager::getSpecialCraftTitle(category)
                                     : MonsterDescTool::BuildItemCraftCategory(category);
}

static void setBadge(INotifierWidget* notifier, JobType job, const std::string& category) {
    // The cast gives null for no notifier and for one of another kind, and both are left alone.
    if (auto* const badge = dynamic_cast<CraftTabNotifierWidget*>(notifier)) badge->Set(job, category);
}
void ItemCraftWindow::TabData::initNotifier(TabMenu&, INotifierWidget* notifier) {
    setBadge(notifier, job, "");
}
void ItemCraftWindow::SubTabData::initNotifier(TabMenu&, INotifierWidget* notifier) {
    setBadge(notifier, jobType, category);
}

void ItemCraftWindow::onCreate() {
    using enum JobType;
    // The tab for events is not among these, because refreshSpecialCraft adds and removes it at
    // each opening.
    for (const JobType job :
         {Blacksmithing, Leatherworking, Tailoring, Jewelcrafting, Alchemy, Assistant, Costume}) {
        tabDatas_.push_back(std::make_shared<TabData>(job));
    }
    bindFilter(Btn_Filter, objFilter, objExitFilter, [this] { applyFilter(); });
    onClick(Btn_MyClassItemType, [this] { selectMyClass(); });
    if (tabSort) tabSort->callback = [this](TabMenu& tab) { onSort(tab); };
    bindRecipe();
}

void ItemCraftWindow::onEnable() {
    listen(SpecialInfoManager::recipeChanged, [this](ItemType) {
        // The list is not rebuilt here; the flag records that it is out of date, and Invalidate
        // asks for a redraw.
        hasNewFestivals_ = true;
        Invalidate();
    });
}

// --- Opening ---

// Whether the window lists the recipe. Since it was learned, the tables may have changed, its event may be
// over, or the operators have closed it.
static bool isListed(const std::string& notifierId) {
    // Takes what follows the last dot, as "12" from "a.b.12". Without a dot rfind gives npos, and
    // npos + 1 wraps to 0, so the whole text is parsed.
    const std::string made = notifierId.substr(notifierId.rfind('.') + 1);
    const CraftData* const recipe = Data::CraftTable()->Get(EnumUtil<ItemType>::Parse(made, true));
    // The identifier is compared in full, since its end alone could lead to a recipe that now
    // carries another mark.
    if (!recipe || recipe->notifierId != notifierId || recipe->disabled || recipe->IsContentLocked())
        return false;
    return recipe->job == JobType::Event ? SpecialInfoManager::isAbleSpecialCraft(recipe->id)
                                         : recipe->job != JobType::None; // runes have a window of their own
}

// Forgets what is new about recipes that the window does not list. Nobody could look at them, and their mark
// would stay.
static void dropUnlistedMarks() {
    // Walks a copy, so that Read may change the marks during the loop.
    const auto marked = LocalSavedNotifier::recipes.ids();
    for (const std::string& id : marked) {
        if (!isListed(id)) LocalSavedNotifier::recipes.Read(id);
    }
}

void ItemCraftWindow::Show(bool show) {
    if (show) {
        dropUnlistedMarks();
        prepare();
    }
    WidgetWindow::Show(show);
}

bool ItemCraftWindow::Close() {
    // The result window is a window of its own, so it has to be closed along with this one. The
    // way back is forgotten too, unlike selected_, with which the next opening begins.
    EngineHelper::setActive(eff, false);
    if (resultWindow && resultWindow->isActive()) resultWindow->Close();
    craftMaterialStackList_.clear();
    return WidgetWindow::Close();
}

void ItemCraftWindow::prepare() {
    hideWork();
    EngineHelper::setActive(objFilter, false);
    // Built at the first opening and kept, so the chosen filter outlasts closing the window.
    if (!recipes_) {
        recipes_.emplace();
        filterGridData_ = std::make_shared<FilterGridData>(filterGrid);
        filterGrid->SetData(filterGridData_, true);
    }
    const auto* const asked = getParam<const CraftData*>();
    // Without a recipe to open with, the last choice is used. opening_ has to be set before the
    // tabs are, because RefreshSubTabs reads it to find the category.
    opening_ = asked ? asked : selected_;
    // Otherwise a later opening without a recipe would lead to this one again.
    clearParam();
    refreshSpecialCraft();
    std::erase_if(tabDatas_,
                  [](const auto& tab) { return !Data::LoadedTable<CraftTable>().GetCategories(tab->job); });
    // Has to follow the removal of tabs, since it is an index into what is left of them.
    const int32_t place = tabOf(opening_);
    // Setting up the tabs does not call back for a tab that stays selected, so it is selected here.
    const bool stays = std::ranges::find(tabDatas_, tabs->GetSelected<TabData>()) != tabDatas_.end();
    tabs->init<TabData>([this](const auto& tab) { onTab(tab->job); }, place, tabDatas_);
    if (stays) tabs->SetSelected(tabDatas_[static_cast<std::size_t>(place)]);
    // One that the player comes for is shown, even if its class is not listed.
    if (asked && asked->job == selectedTab()) selected_ = asked;
    // From here on a change of tab starts at its first category again.
    opening_ = nullptr;
    countSlider->setValue(1);
    // onSubTab has scrolled to the top, so the grid is now moved to the chosen recipe: the fourth
    // in the list gives 3, and one that is not listed gives 0.
    const auto at = std::ranges::find(filteredCraftDatas_, selected_);
    const bool isThere = at != filteredCraftDatas_.end();
    craftGrid->setPos(isThere ? static_cast<int32_t>(at - filteredCraftDatas_.begin()) : 0);
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_13);
}

// Adds the tab for recipes of events while there are any, and removes it afterwards.
void ItemCraftWindow::refreshSpecialCraft() {
    const auto event = std::ranges::find(tabDatas_, JobType::Event, &TabData::job);
    const bool isThere = event != tabDatas_.end(), isOpen = SpecialInfoManager::isAbleSpecialCraft();
    if (isOpen && !isThere) tabDatas_.push_back(std::make_shared<TabData>(JobType::Event));
    // Only an existing tab whose events are over gets past this line. After push_back has run the
    // function returns here, so the iterator, which may have become invalid, is not used again.
    if (isOpen || !isThere) return;
    tabDatas_.erase(event);
    // The remembered job must not be one without a tab. With the first job in its place, onTab
    // takes that job for unchanged.
    if (prevSelectedTab_ == JobType::Event && !tabDatas_.empty()) prevSelectedTab_ = tabDatas_[0]->job;
}

// Gives the index of the recipe's tab, as 2 for the third one. No recipe, an event that is over
// and a job without a tab all give 0, the first tab.
int32_t ItemCraftWindow::tabOf(const CraftData* recipe) const {
    if (!recipe) return 0;
    if (recipe->job == JobType::Event && !SpecialInfoManager::isAbleSpecialCraft(recipe->id)) return 0;
    const auto found = std::ranges::find(tabDatas_, recipe->job, &TabData::job);
    return found == tabDatas_.end() ? 0 : static_cast<int32_t>(found - tabDatas_.begin());
}

// --- Jobs and categories ---

JobType ItemCraftWindow::selectedTab() const {
    const auto tab = tabs->GetSelected<TabData>();
    return tab ? tab->job : JobType::None;
}
std::string ItemCraftWindow::selectedCategory() const {
    const auto tab = subtabs->GetSelected<SubTabData>();
    return tab ? tab->category : "";
}

void ItemCraftWindow::onTab(JobType job) {
    const bool isOther = std::exchange(prevSelectedTab_, job) != job;
    if (isOther) {
        // At its end the animation writes the level and gauge of the job it was started for, which
        // would overwrite those of the job now shown.
        coExpAnimetion_.stop();
        EngineHelper::setActive(tmpExpText, false); // it was for the other job
    }
    // The flag holds for one change only. It is taken back first in the condition, so it is used
    // up even if the job stays the same.
    if (!std::exchange(dontCraftMaterialStackClearTabs_, false) && isOther) craftMaterialStackList_.clear();
    RefreshSubTabs(job);
    showJob(job, true);
    if (job == JobType::Blacksmithing) GameGuideMgr::judge(GameGuideType::Mining);
}

void ItemCraftWindow::RefreshSubTabs(JobType job) {
    std::vector<std::shared_ptr<SubTabData>> datas;
    int32_t place = 0;
    const auto* const categories = Data::LoadedTable<CraftTable>().GetCategories(job);
    // A job without categories gives null, and the empty vector then leaves it without subtabs.
    // The loop keeps the temporary alive until it ends.
    for (const std::string& each : categories ? *categories : std::vector<std::string>()) {
        if (opening_ && opening_->job == job && opening_->category == each) {
            // The size before the entry is added is the entry's own index: with two already there,
            // the third gets 2.
            place = static_cast<int32_t>(datas.size());
        }
        datas.push_back(std::make_shared<SubTabData>(job, each));
    }
    subtabs->init<SubTabData>([this](const auto& tab) { onSubTab(tab->category); }, place, datas);
}

void ItemCraftWindow::onSubTab(const std::string& category) {
    const bool isOther = std::exchange(prevSelectedCategory_, category) != category;
    // Works like the flag in onTab, but needs one of its own, as a change of job passes through
    // both methods.
    if (!std::exchange(dontCraftMaterialStackClearSubTabs_, false) && isOther)
        craftMaterialStackList_.clear();
    buildFilteredCraftDatas();
    countSlider->setValue(1);
    craftGrid->setPos(0);
    Invalidate();
}

// --- The list ---

void ItemCraftWindow::buildFilteredCraftDatas() {
    filteredCraftDatas_.clear();
    const JobType job = selectedTab();
    if (job != JobType::None) {
        filteredCraftDatas_ =
            recipes_->find(job, selectedCategory(), *filterGridData_, tabSort && tabSort->selected());
    }
    // The choice has to be settled before the grid is filled, because each row compares its recipe
    // with selected_ to show itself as chosen.
    selectListed();
    craftGrid->SetData2<ItemCraftDataWidget>(
        filteredCraftDatas_, [this](const CraftData* recipe, ItemCraftDataWidget& row, bool force) {
            row.Set(recipe, recipe == selected_, force);
            row.callback = [this](const CraftData* tapped) { OnCraftSelected(tapped); };
        });
}

// Keeps the choice while it is still listed. Otherwise the first recipe takes its place, or null
// if the list is empty.
void ItemCraftWindow::selectListed() {
    if (std::ranges::find(filteredCraftDatas_, selected_) != filteredCraftDatas_.end()) return;
    selected_ = filteredCraftDatas_.empty() ? nullptr : filteredCraftDatas_.front();
}

void ItemCraftWindow::OnCraftSelected(const CraftData* recipe) {
    if (recipe) LocalSavedNotifier::recipes.Read(recipe->notifierId);
    // The way back belongs to the recipe it started from, so another choice ends it, while a tap
    // on the same one keeps it.
    if (recipe != selected_) craftMaterialStackList_.clear();
    selected_ = recipe;
    countSlider->setValue(1);
    Invalidate();
}

void ItemCraftWindow::applyFilter() {
    buildFilteredCraftDatas();
    Invalidate();
}
void ItemCraftWindow::selectMyClass() {
    const TeamInfo* const team = Session::getTeamInfo();
    const ChrData* const row = team ? team->chrData() : nullptr;
    // Without a team or its character's row the filter stays as it was, and the list is merely
    // built again.
    if (row) filterGridData_->SelectType(row->classType);
    applyFilter();
}
void ItemCraftWindow::onSort(TabMenu& tab) {
    // Must come before applyFilter, which reads the order from the tab's state.
    tab.setSelected(!tab.selected());
    applyFilter();
}

// --- The job's level ---

ItemCraftWindow::JobState ItemCraftWindow::stateOf(JobType job) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team the defaults of JobState stand in: level 1 with no experience.
    if (!team) return {};
    return {team->team.GetJobLevel(job), team->team.GetJobExp(job), team->team.GetJobExpRate(job)};
}
bool ItemCraftWindow::IsJobMaxLevel(JobType job) {
    return stateOf(job).level >= Data::LoadedTable<LevelTable>().GetMaxLevel("job");
}

static std::string iconOf(JobType job) {
    switch (job) {
        case JobType::Blacksmithing:
            return "blacksmithig";
        case JobType::Tailoring:
            return "tailoring";
        case JobType::Alchemy:
            return "alchemy";
        case JobType::Assistant:
            return "cooking";
        case JobType::Jewelcrafting:
            return "jewelcrafting";
        case JobType::Leatherworking:
            return "leatherworking";
        // Jobs without a picture, such as Costume and Event, get an empty name, for which showJob
        // hides the icon.
        default:
            return "";
    }
}

void ItemCraftWindow::showJob(JobType job, bool withGauge) {
    const JobState state = stateOf(job);
    GUIHelper::setFormat(tmpLevelJobName, state.level, MonsterDescTool::BuildJobName(job));
    const std::string icon = iconOf(job); // spelt as the pictures' files are
    if (EngineHelper::setActive(imgJobIcon, !icon.empty())) {
        GUIHelper::setSprite(imgJobIcon,
                             TexturePath("Images/craft_icon/icon_craft_" + icon + "_grade_1.png"));
    }
    // After a craft the gauge and its level keep their old values here, so that the animation can
    // start from them once the result window is closed.
    if (!withGauge) return;
    // At the highest level the bar is full whatever the rate says, and ExpAnimationPlay recognises
    // a finished job by that.
    if (imgSliderJobExp) imgSliderJobExp->fill = IsJobMaxLevel(job) ? 1 : state.rate;
    if (imgExpGauge) imgExpGauge->fill = 0;
    GUIHelper::setLevel(tmpJobLevel, state.level);
}

} // namespace game
