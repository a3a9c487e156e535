#pragma once

#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/labels/UILabel.h"
#include "engine/animation/Tween.h"

namespace game {

class FieldData;
class QuestData;
class QuestInfo;
class QuestTotalInfo;
class TeamInfo;

// The quests beside the hero. A tap on one sends him on his way, the next tap stops him. In battles only
// those are listed that go on there.
class QuestWidgetList : public WidgetBase, public SmartGrid::IDataProvider {
public:
    using Quests = std::vector<std::shared_ptr<QuestInfo>>;

    // --- Set by its template ---
    Ref<SmartGrid> grid;
    float guideShowTime = 1; // seconds after which a beginner who does nothing gets a hint
    int32_t guideShowLevelMax = 50;
    Ref<Button> Btn_Hide;
    Ref<SceneObject> tweenObj; // what slides away; these are its places, along x
    float tweenMaximizePos = 100, tweenMinimizePos = 10;
    Ease tweenEase = Ease::OutQuad;
    float tweenDuration = 0.3f;
    Ref<UILabel> dailyQuestRemainCount; // leads to the daily quests
    Ref<SceneObject> specialQuestBtn;   // leads to the special ones
    Ref<SceneObject> guide;

    const Quests& quests() const;
    static const FieldData* fieldData(); // none outside a battle
    // Whether its present task takes place in such a battle.
    static bool IsQuestFor(const QuestInfo& questInfo, const FieldData& fieldData);
    static bool IsDailyQuest(const QuestData& quest);
    bool maximized() const { return maximized_; }

    void OnQuestClicked(const std::shared_ptr<QuestInfo>& quest); // the first tap on a folded list opens it
    void OnHide() { AnimateSlide(false); }
    void AnimateSlide(bool maximize);
    static void OnRefreshDailyInfo();
    static void OnRefreshSpecialInfo();
    static void OnDailyQuestEmpty(); // says how often a day they can be exchanged

    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    COMPONENT

private:
    void OnQuestChanged();
    static Quests ofBattle(const Quests& all, const FieldData& fieldData);
    void showEntries(const QuestTotalInfo& log);
    void updateGuide();
    void showGuide(bool shown);

    bool maximized_ = true;
    Ref<Tween> slideTween_;
    float questNotActivatedTime_ = 0;

    // The rows of a battle, and for what they were found.
    mutable Quests quests_;
    mutable std::weak_ptr<TeamInfo> cachedTeam_;
    mutable int32_t cachedTeamLevel_ = 0;
    mutable const FieldData* cachedFieldData_ = nullptr;
};

} // namespace game
