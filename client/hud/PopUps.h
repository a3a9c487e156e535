/*
 * Gathers the popups over the battle as parts of one component, each with its own path under
 * Ui/PopUps. Callers test a part with isActive(), show its popup through the arrow and pass it on
 * with get(). The popup classes are only declared ahead, so code that calls one has to include
 * that popup's header itself.
 */
#pragma once

#include "client/hud/HudPart.h"

namespace game {

class AlertAutoMovePopUp;
class BattlePowerUpPopUp;
class BattleWavePopup;
class BeginnerTutorialPopUp;
class BossWarningPopUp;
class DieHelpPopUp;
class DiePopUp;
class DieQuestDungeonPopUp;
class DungeonRoomInvitePopUp;
class EnterFieldPopUp;
class FieldBossRewardPopUp;
class GameGuidePopUp;
class HarvestResultPopUp;
class JobLevelUpPopUp;
class LevelUpPopUp;
class PkNoticePopUp;
class QuestChapterCompletePopUp;
class QuestPopUp;
class QuestTaskStartPopUp;
class ReadyStart;
class RewardPopUp;
class WarpFieldPopUp;

// What pops up over the battle. There is one of each, which is used again and again.
class PopUps : public Component {
public:
    HudPart<PkNoticePopUp> pkNoticePopUp{this, "Ui/PopUps/PkNoticePopUp"};
    HudPart<LevelUpPopUp> levelUp{this, "Ui/PopUps/LevelUpPopUp"};
    HudPart<DiePopUp> die{this, "Ui/PopUps/DiePopUp"};
    // Same class as the one above but with its own path, so the two are separate popups and can
    // look different.
    HudPart<DiePopUp> dungeonDie{this, "Ui/PopUps/DungeonDiePopUp"};
    HudPart<EnterFieldPopUp> enterField{this, "Ui/PopUps/EnterFieldPopUp"};
    // While this is active, MainUI::isIdle() is false and a completed chapter keeps waiting in the
    // queue.
    HudPart<QuestPopUp> quest{this, "Ui/PopUps/QuestPopUp"};
    HudPart<ReadyStart> readyStart{this, "Ui/PopUps/ReadyStart"};
    HudPart<BossWarningPopUp> bossWarning{this, "Ui/PopUps/BossWarningPopUp"};
    HudPart<FieldBossRewardPopUp> fieldBossReward{this, "Ui/PopUps/FieldBossRewardPopUp"};
    HudPart<JobLevelUpPopUp> jobLevelUp{this, "Ui/PopUps/JobLevelUpPopUp"};
    // Entries in the queue wait until this is inactive, so a second reward does not replace the
    // first while it is being read.
    HudPart<RewardPopUp> reward{this, "Ui/PopUps/RewardPopUp"};
    HudPart<HarvestResultPopUp> harvestResult{this, "Ui/PopUps/HarvestResultPopUp"};
    HudPart<QuestChapterCompletePopUp> questChapterComplete{this, "Ui/PopUps/QuestChapterCompletePopUp"};
    HudPart<QuestTaskStartPopUp> questTaskStart{this, "Ui/PopUps/QuestTaskStartPopUp"};
    HudPart<BattlePowerUpPopUp> battlePowerUp{this, "Ui/PopUps/BattlePowerUpPopUp"};
    HudPart<BattleWavePopup> battleWave{this, "Ui/PopUps/BattleWavePopup"};
    // Invitations wait for each other in the same way.
    HudPart<DungeonRoomInvitePopUp> dungeonRoomInvite{this, "Ui/PopUps/DungeonRoomInvitePopUp"};
    HudPart<GameGuidePopUp> gameGuide{this, "Ui/PopUps/GameGuidePopUp"};
    HudPart<DieHelpPopUp> dieHelp{this, "Ui/PopUps/DieHelpPopUp"};
    HudPart<DieQuestDungeonPopUp> questDungeonDie{this, "Ui/PopUps/DieQuestDungeonPopUp"};
    HudPart<WarpFieldPopUp> warpFieldPopUp{this, "Ui/PopUps/WarpFieldPopUp"};
    // Queued through CustomePopUpQueue, which sets no condition beyond its turn.
    HudPart<BeginnerTutorialPopUp> beginnerTutorialPopUp{this, "Ui/PopUps/BeginnerTutorialPopUp"};
    // Of a field's boss, while the one above is of a dungeon's.
    HudPart<BossWarningPopUp> fieldBossWarning{this, "Ui/PopUps/FieldBossWarningPopUp"};
    HudPart<AlertAutoMovePopUp> alertAutoMove{this, "Ui/PopUps/AlertAutoMovePopUp"};

    COMPONENT
};

} // namespace game
