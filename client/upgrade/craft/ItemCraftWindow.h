#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/upgrade/craft/ItemCraftResultWindow.h"
#include "client/upgrade/craft/RecipeList.h"
#include "engine/animation/Curve.h"
#include "messages/craft/CraftItem.h"

namespace game {

class CraftData;

// The character's jobs with their recipes, and the work. It may be opened with a recipe, a const CraftData*.
class ItemCraftWindow : public WidgetWindow {
public:
    struct TabData : ITabData {
        const JobType job;
        explicit TabData(JobType job) : job(job) {}
        std::string getText() const override;
        void initNotifier(TabMenu& tab, INotifierWidget* notifier) override;
    };
    struct SubTabData : ITabData {
        const JobType jobType;
        const std::string category;
        SubTabData(JobType jobType, std::string category) : jobType(jobType), category(std::move(category)) {}
        std::string getText() const override;
        void initNotifier(TabMenu& tab, INotifierWidget* notifier) override;
    };

    // --- The recipes ---
    Ref<TabMenuGroupWidget> tabs, subtabs; // jobs, and the categories of one
    Ref<TabMenu> tabSort;                  // on: the best first
    Ref<SmartGrid> craftGrid, filterGrid;
    Ref<SceneObject> objFilter, objExitFilter;   // the panel of classes, and what is around it
    Ref<Button> Btn_Filter, Btn_MyClassItemType; // the second may be absent
    Ref<Label> tmpLevelJobName, tmpJobLevel;     // the job's level
    Ref<Image> imgJobIcon, imgSliderJobExp;      // the second one shows how far it is
    // --- The chosen one ---
    Ref<SceneObject> craftWnd, empty;
    Ref<ItemIconWidget> craftItem;
    Ref<Label> tmp_resultName, tmp_type, tmp_prob, tmp_flags, tmp_flagsprob;
    Ref<SceneObject> grades; // tells that luck decides which of them it is
    Ref<SmartGrid> gradeGrid, materialGrid;
    Ref<ItemAbilityWidget> ability;
    Ref<OptionSlider> countSlider;
    Ref<PriceLabel> priceWidget;
    Ref<Button> Btn_Craft, noExp;
    Ref<Button> btnPrevCraftMaterial; // back to what the material is for; this and its label may be absent
    Ref<Label> tmpPrevCraftMaterial;
    int32_t MaxEquipCraftableCount = 20; // at once
    // --- The work ---
    Ref<SceneObject> makingEffect, objScreenLock, eff;
    Ref<Slider> effSlider;
    float effSliderTime = 3; // seconds
    Curve effSliderCurve{{{0, 0, 1, 1}, {1, 1, 1, 1}}}, curveExp = effSliderCurve;
    Ref<ItemCraftResultWindow> resultWindow;
    Ref<Label> tmpExpText;
    Ref<Image> imgExpGauge;

    const CraftData* selected() const { return selected_; } // null for none
    const std::vector<const CraftData*>& filteredCraftDatas() const { return filteredCraftDatas_; }
    JobType selectedTab() const; // None without one
    std::string selectedCategory() const;
    const FilterGridData& filter() const { return *filterGridData_; } // once it was open

    // --- The way back from a material's recipe to what it is for ---
    void AddCraftMaterialStack(const CraftData* recipe); // null and what is there already change nothing
    // The next opening leads on from here, also to another job.
    void keepCraftMaterialStack();
    const std::vector<const CraftData*>& craftMaterialStackList() const { return craftMaterialStackList_; }

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    // What a craft has brought to a job.
    struct ExpAnimInfo {
        JobType job = JobType::None;
        int32_t addJobLevel = 0, addJobExp = 0;
        float prevRate = 0; // the part of the level that was done before
        int32_t resultExp = 0;
    };
    struct JobState {
        int32_t level = 1, exp = 0;
        float rate = 0;
    };
    using Result = NetMsg::CraftItem::Result;

    // ItemCraftWindow.cpp: the recipes
    void prepare();
    void refreshSpecialCraft();
    int32_t tabOf(const CraftData* recipe) const;
    void onTab(JobType job);
    void RefreshSubTabs(JobType job);
    void onSubTab(const std::string& category);
    void buildFilteredCraftDatas();
    void applyFilter();
    void onSort(TabMenu& tab);
    void selectMyClass();
    bool isListed(const CraftData* recipe) const;
    void selectListed();
    void showJob(JobType job, bool withGauge);
    static JobState stateOf(JobType job);
    static bool IsJobMaxLevel(JobType job);
    void OnCraftSelected(const CraftData* recipe);

    // ItemCraftRecipe.cpp: the chosen one
    void bindRecipe();
    void showNothing();
    void showRecipe(const CraftData& recipe);
    void showGrades(const CraftData& recipe, const ItemData& item);
    void showWayBack();
    void OnSubGradeSelected(GradeType grade);
    void onCountChanged(int64_t count);
    ButtonHandler::Checkers checkersFor(const CraftData& recipe, int32_t count) const;
    int32_t CalcCraftableCount() const;
    void OnClickPrevCraftMaterial();

    // ItemCraftWork.cpp: the work
    void OnCraftButton();
    void RequestCraftItem(const NetMsg::CraftItem& request);
    void CheatCraftItem(bool forceCall);
    void hideWork();
    static ExpAnimInfo gained(const JobState& before, const Result& result);
    Routine CoEffSliderAction(int32_t tryCount, Result result, ExpAnimInfo info);
    void OnCraftResult(int32_t tryCount, const Result& result, const ExpAnimInfo& info);
    void ExpAnimationPlay(const ExpAnimInfo& info);
    Routine CoExpAnimationPlay(JobType job, float begin, float end, float time);

    std::vector<std::shared_ptr<TabData>> tabDatas_;
    std::optional<RecipeList> recipes_;
    std::shared_ptr<FilterGridData> filterGridData_;
    std::vector<const CraftData*> filteredCraftDatas_;
    bool hasNewFestivals_ = false; // or fewer, since the list was made
    const CraftData* selected_ = nullptr;
    const CraftData* opening_ = nullptr; // what it is being opened with
    JobType prevSelectedTab_ = JobType::None;
    std::string prevSelectedCategory_;

    std::vector<const CraftData*> craftMaterialStackList_; // the first one first
    bool dontCraftMaterialStackClearTabs_ = false, dontCraftMaterialStackClearSubTabs_ = false;

    const CraftData* subGradeCraftData_ = nullptr; // whose grades these are
    std::vector<const ItemData*> subGradeDatas_;
    const ItemData* subGradeSelectedData_ = nullptr;

    TestClick normalCheat_{3, 1}, callCheat_{3, 1};
    Running work_, coExpAnimetion_;
};

} // namespace game
