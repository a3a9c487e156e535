#pragma once

#include <string>

#include "client/ui/routines/GlobalRoutine.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class Entity;
class ItemData;
class NpcPointData;
class ResourceData;
class RewardInfo;

// How far the hero is with his work. After a good one it shows what that was, and how the job that he has
// trained grows; then it goes by itself.
class HarvestWidget : public Component {
public:
    // --- From the template ---
    float textWidthMargin = 40; // of what is wider than its text
    Ref<SceneObject> objJob;    // for work that trains a job,
    Ref<SceneObject> objOther;  // and for all other
    Ref<Slider> sliderOther, sliderJob, sliderJobExp;
    Ref<Rect> rtSliderOhter;
    Ref<Label> tmpOtherSystemMsg, tmpJobSystemMsg, tmpJobLevel, tmpItemCount;
    Ref<Image> imgJobIcon, resourceIcon;
    TexturePath texPathFishing{"Images/craft_icon/icon_craft_fishing_grade_1.png"};
    TexturePath texPathHerbalism{"Images/craft_icon/icon_craft_herbalism_grade_1.png"};
    TexturePath texPathMining{"Images/craft_icon/icon_craft_mining_grade_1.png"};

    // Shows progress for so many seconds; with 0 nothing moves. Without a message it names what the hero
    // does.
    void show(float harvestTime, const Entity& target, const std::string& harvestMsg);
    void show(float harvestTime, const std::string& msg);
    // Ends the progress. Only what was finished with success stays in sight for a moment, with what it has
    // brought.
    void hide(bool finished, bool success);
    void SetItem(const RewardInfo* rewardInfo); // what a catch was, for the next hide; null for nothing
    void FinishedQuest();                       // nothing has to wait until his job has grown

    void onDisable() override;
    COMPONENT

private:
    void doShow(const NpcPointData& point, std::string message);
    void begin();
    void showOther(const std::string& message);
    void showJob(const std::string& message);
    void showJobLevel();
    void showFound();
    bool isMaxLevel() const;
    float jobExpRate() const; // the part of its level that is done
    Routine UpdateAsync(float harvestTime);
    Routine CoJobExp(float time);
    Routine moveJobExp(float from, float to, float time);

    const ResourceData* data_ = nullptr; // what he gathers, none for other work
    const ItemData* caught_ = nullptr;
    Running progress_;
    GlobalRoutine jobExp_;
    bool questIsDone_ = false; // with what has made the job grow
};

} // namespace game
