#pragma once

#include <cstdint>
#include <functional>

#include "client/battle/scenes/ArenaResult.h"
#include "client/modes/ResultWindow.h"
#include "client/ui/windows/Parts.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

class RankingWidget;
class RewardInfo;
class ShowDownSingleTeamSchema;
class UpdownText;

// How a match has ended for the player himself.

class ArenaResultWindow : public ResultWindow {
public:
    Ref<SceneObject> win, lose, draw;
    Ref<UpdownText> tmp_rating;
    Ref<Button> Btn_Return;

    void Set(ArenaResult result, int32_t ratingBefore, int32_t ratingAfter, std::function<void()> returned);

    void onCreate() override;
    COMPONENT
};

// The player's result in a showdown for a bounty. The reward may be null.
class ShowDownSingleBountyResultWindow : public ResultWindow {
public:
    Ref<SceneObject> win, lose;
    Ref<RankingWidget> ranking; // his place
    Ref<GridLayout> rewardGrid;
    Ref<Button> Btn_Return;

    void Set(bool victory, uint32_t position, const RewardInfo* reward, std::function<void()> returned);

    void onCreate() override;
    COMPONENT
};

// The player's result in a showdown that counts for the week.
class ShowDownSingleResultWindow : public ShowDownSingleBountyResultWindow {
public:
    Ref<Label> rating, getpoint;       // the rating of the week, and by how much the match has changed it
    Ref<SceneObject> ratingNewRecord;  // shown when the match is one of the seven that count
    Ref<Label> getpointPosition;       // its place among those
    Ref<Label> getpointPositionFailed; // shown when the match is none of them
    // The tier, and behind an arrow the new one if that is another. Below the first tier there is no icon.
    Ref<Image> tierIcon_before, tierIcon_after;
    Ref<Label> tierName_before, tierName_after;
    Ref<SceneObject> tier_arrow;

    // What the match was worth, and the character's records of the week before it and now.
    void Set(bool victory, uint32_t position, const RewardInfo* reward, int32_t getPoint, int32_t season,
             ShowDownSingleTeamSchema before, const ShowDownSingleTeamSchema& after,
             std::function<void()> returned);

    void onCreate() override;
    COMPONENT

private:
    void showTiers(int32_t before, int32_t after); // ratings
};

} // namespace game
