/*
 * Registers the messages about a character's settings, quick slots, gathering, profile, pictures
 * and rankings with the binder it is given. Requests and replies are bound in the same way, each
 * as its own argument.
 */
#include "messages/character/Gathering.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "messages/character/Rankings.h"
#include "messages/character/Settings.h"
#include "messages/character/Shortcuts.h"
#include "sync/registry/SerializerBinder.h"

namespace game {

using namespace NetMsg;

void bindCharacterMessages(SerializerBinder& binder) {
    binder.bind<ChangeOption, ChangeOption::Result, ChangeTutorialState, ChangeTutorialState::Result>();
    binder.bind<SetDefaultAttackAttrType, SetDefaultAttackAttrType::Result>();
    binder.bind<ChangeShortcut, ChangeShortcut::Result, ChangeShortcutAuto, ChangeShortcutAuto::Result>();
    binder.bind<ChangeSkillPreset, ChangeSkillPreset::Result>();
    // The first three derive from NetMsgResult and have no request class to stand beside;
    // LevelUpJob is an ordinary request with its Result.
    binder.bind<HarvestCooltimesNotify, HarvestResult, FishingResult, LevelUpJob, LevelUpJob::Result>();
    binder.bind<FatigueNotify, ExpandInventory, ExpandInventory::Result>();
    binder.bind<GetPlayerLocation, GetPlayerLocation::Result, GetAvatarGuild, GetAvatarGuild::Result>();
    binder.bind<GetDetailTeamInfo, GetDetailTeamInfo::Result, RegisterLicense, RegisterLicense::Result>();
    binder.bind<ResetPkDeath, ResetPkDeath::Result>();
    // SetPhoto::Result is only another name for SetPhoto::Notify, so listing it as well would bind
    // one class twice.
    binder.bind<RegisterPhoto, RegisterPhoto::Result, SetPhoto, SetPhoto::Notify>();
    binder.bind<GetPhoto, GetPhoto::Result>();
    binder.bind<Rank_GetInfo, Rank_GetInfo::Result>();
}

} // namespace game
