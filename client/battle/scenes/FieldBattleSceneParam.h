#pragma once

#include "client/battle/scenes/BattleSceneParam.h"
#include "core/generic/Event.h"
#include "data/tutorials/TutorialInfoType.h"

namespace game {

namespace NetMsg {
class WarpToField;
}

// The open field, and the one road by which players change fields.
class FieldBattleSceneParam : public BattleSceneParam {
public:
    bool pkMode = false;                                // players may fight each other
    TutorialInfoType tutorial = TutorialInfoType::None; // for whoever comes here and has not passed it

    // --- To another field: see FieldMoves.cpp ---

    // The callback of each move runs once the next battle's scene has been loaded. A move of which nothing
    // comes, whether the player or the server does not want it, ends what the hero does by himself as failed.
    using PostLoad = std::function<void()>;

    // To a portal of that field, or to where one arrives. useWarpPoint: for one of the character's warps.
    static void GoToBattle(const std::string& fieldId, bool useWarpPoint = false,
                           const std::string& portalId = {}, const PostLoad& postloadCallback = {});
    // GoToBattle, after what has to be downloaded for it, and unless the player changes his mind.
    static Routine GoToBattleCheck(std::string fieldId, bool useWarpPoint = false, std::string portalId = {},
                                   PostLoad postloadCallback = {});
    static void WarpToBattle(const std::string& fieldId, bool useWarpPoint, const std::string& npcId,
                             const PostLoad& postloadCallback = {}); // for a quest
    static void GoToLocalWarp(const std::string& fieldId, const std::string& portalId,
                              const PostLoad& postloadCallback = {});
    // Back to where the server thinks it should be, out of any battle. It may keep him there.
    static void GoBackToField(const PostLoad& postloadCallback = {},
                              const std::function<void()>& refused = {});
    // GoBackToField for a window that tells a result, whose number it gives. For 10 s it can ask only once.
    static void GoBackToFieldWithDelay(int32_t checkHashCode, const PostLoad& postloadCallback = {});
    // Out of a quest's dungeon, as a rule without a field: back to where he was.
    static void LeaveQuestDungeon(const std::string& fieldId, Monster& hero,
                                  const PostLoad& postloadCallback = {});
    // Others have killed him too often lately: he may not go where players fight, and does not pay for it.
    static Event<> barredFromPk;
    // Whatever still waits for a download leads nowhere from now on. Counts moves and loads.
    static int32_t CheckOutGoToBattle() { return ++gotoBattleCheck_; }

    // For who has asked the server for something that a lost line may have swallowed. Ends when the player is
    // in a field again, with all that the server has for him; at once when his line is not lost.
    static Routine untilBack();

    // --- The field ---

    // He comes to one. The battle is not the current one yet: what it is stands in battleParam.
    static Event<const FieldBattleSceneParam&> begun;
    static Event<FieldBattleSceneParam&> tutorialWanted;   // he is there, and may not have passed it
    static Event<bool /*moveToRecommendedField*/> revived; // he lives again, there

    using BattleSceneParam::battleParam;
    BattleType battleType() const override { return BattleType::Field; }
    Routine initTest(std::string fieldId) override;
    void doInit() override;
    void onMonsterDie(Monster& monster, uint64_t killerId) override;
    void onMonsterRevive(Monster& monster) override;
    void onHeroEntered(Entity& entity) override;
    void save(FieldData& data) const override;
    COMPONENT

private:
    static bool CheckPkDeathPenalty(const std::string& fieldId, const NetMsg::WarpToField& msg);
    static void Request(const NetMsg::WarpToField& request, const std::function<void()>& refused = {});

    inline static int32_t gotoBattleCheck_ = 0;
    inline static int32_t preBackToFieldRequestHash_ = 0; // who asked last, and when (USec)
    inline static uint32_t preRequestCheckTime_ = 0;
};

} // namespace game
