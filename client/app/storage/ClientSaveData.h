/*
 * Names the saved values of the client in one place, each with its type, its key and, where
 * needed, the value to assume before anything is saved. The fields are constants that hold no
 * value themselves: get and set go to the storage under the key, so code in different places sees
 * the same value without passing it around. The text in quotes is what ties a field to saved data.
 * A constant can be renamed freely, but a changed key loses what players have saved.
 */
#pragma once

#include "client/app/storage/SaveDataField.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

// Declared with its underlying type, which is enough for the signatures below and spares users of
// this header the full list of abilities. The type has to agree with the definition.
enum class MonsterAbilityType : int32_t;

// Kinds of targets that the player can choose from a list.
GAME_ENUM(TargetSelectOption, Party, Family, Friend, Guild, UnionGuild, OtherPlayer, FieldBoss, Monster,
          EnemyPlayer, AllOfAlly, AllOfEnemy)

// The player's saved choices and the client's own marks:
//
//     if (!ClientSaveData::EULA.get()) ...
//     ClientSaveData::EULA.set(true);
//
// HeroDependency.h has what belongs to one character.
namespace ClientSaveData {

using SavedBool = SaveDataField<bool>;
using SavedInt = SaveDataField<int32_t>;
using SavedText = SaveDataField<std::string>;
using SavedUSec = SaveDataField<uint32_t>;

// --- Sign-in ---

inline constexpr SavedBool EULA{"EULA"}; // the player has agreed to it
inline constexpr SavedBool PlatformAutoLogin{"PlatformAutoLogin"};
// Counts as true until something else is saved, unlike the sign-in marks around it that name no
// default.
inline constexpr SavedBool PlatformCheckReq{"PlatformCheckReq", true};
inline constexpr SavedInt PlatformLoginType{"PlatformLoginType", -1}; // an AccountType
inline constexpr SavedText PlatformLoginTempKey{"PlatformLoginTempKey"};
inline constexpr SavedText PlatformIdToken{"PlatformIdToken"};
// The default of -1 keeps "nothing saved" apart from the first index, 0.
inline constexpr SavedInt SelectedGameServerIdx{"SelectedGameServerIdx", -1};
inline constexpr SavedText LastServerName{"LastServerName"};
// Lets readServerGroup offer a choice when the file of the build lists several servers. It is read
// from an earlier run, because the check takes place before this run has signed anybody in.
inline constexpr SavedBool WasManager{"WasManager"};
inline constexpr SavedBool LoginMappingKeyTest{"LoginMappingKeyTest"};
inline constexpr SavedBool LoginMappingPopUpHide{"LoginMappingPopUpHide"};
inline constexpr SavedBool DoNotShowBindingAlert{"DoNotShowBindingAlert"};
inline constexpr SavedBool FirebaseAnonymousUser{"firebaseanonymoususer"};
inline constexpr SavedText FirebasePreIOSUserId{"firebasepreiosuserid"};
inline constexpr SavedInt GPGSVersionType{"GPGSVersionType"};
// The key lacks the last two letters of the constant's name. Keep it so, or existing marks are
// lost.
inline constexpr SavedBool PGSFirstLogined{"PGSFirstLogin"};
inline constexpr SavedText PGSSelectedUserID{"PGSSelectedUserID"};
inline constexpr SavedText SDID{"SDID"};
inline constexpr SavedBool PelandroFirstConnected{"PelandroFirstConnected"};
inline constexpr SavedBool LoginBgm{"loginbgm", true, true};

// --- Windows ---

inline constexpr SavedBool ShowFPS{"ShowFPS"};
inline constexpr SavedBool FixedGamePad{"FixedGamePad"};
inline constexpr SavedBool SocialMenuTabOpened{"SocialMenuTabOpened"};
inline constexpr SavedBool RestoreStoneSub{"RestoreStoneSub"};
inline constexpr SavedInt ItemStrengthenHideWarningToday{"ItemStrengthenHideWarningToday"};
inline constexpr SavedBool CollectionListIncludeCompleted{"CollectionListIncludeCompleted"};
inline constexpr SavedBool BrekStoneListIncludeCompleted{"BrekStoneListIncludeCompleted"};
inline constexpr SavedInt PetBoostScroll{"PetBoostScroll"};
// Its key ends in "Selected" and not in "Scroll" like that of PetBoostScroll, so the one cannot be
// derived from the other.
inline constexpr SavedInt VehicleBoostScroll{"VehicleBoostSelected"};
inline constexpr SavedText NormalDungeonSelected{"normaldungeon.selected"};
inline constexpr SavedText ResourceDungeonSelected{"resourcedungeon.selected"};
inline constexpr SavedInt BossDungeonDifficulty{"bossDungeon.difficulty"};
inline constexpr SavedInt ExpDungeonDifficulty{"expDungeon.difficulty"};
// The spelling "lastest" is part of the saved key as well, so correcting it there would reset the
// time.
inline constexpr SavedUSec LastestMailTime{"mail.lastestMailTime"};
inline constexpr SavedUSec ReadMailTime{"mail.readMailTime"};
inline constexpr SavedBool AutoShopDescMode{"AutoShopDescMode"};
// The whole struct is kept under one key, so a change to one of its members means to read it,
// alter the copy and set it again. In a default AutoFeedSetting both ids are 0, which feeds
// nobody.
inline constexpr SaveDataField<AutoFeedSetting> AutoFeed{"AutoFeedSetting"};

// --- Store, messages and services ---

inline constexpr SavedInt AssetDownloadOption{"AssetDownloadOption", -1}; // an AssetDownloadOption
inline constexpr SavedBool AlreadyRewardIOSPreOrder{"AlreadyRewardIOSPreOrder"};
inline constexpr SavedText DeepLinkItemID{"DeepLinkItemID"};
inline constexpr SavedBool AdjustBattlePassBuy{"AdjustBattlePassBuy"};
inline constexpr SavedInt AdjustBattlePassPoint{"AdjustBattlePassPoint"};
inline constexpr SavedBool AppsFlyerCheck_InstallDone{"AppsFlyerCheck_InstallDone"};
inline constexpr SavedBool AppsFlyerCheck_PatchStart{"AppsFlyerCheck_PatchStart"};
inline constexpr SavedBool AppsFlyerCheck_PatchDone{"AppsFlyerCheck_PatchDone"};
inline constexpr SavedBool AppsFlyerCheck_FirstAccountStart{"AppsFlyerCheck_FirstAccountStart"};
inline constexpr SavedBool AppsFlyerCheck_FirstAccountDone{"AppsFlyerCheck_FirstAccountDone"};
inline constexpr SavedBool NotificationRegState{"NotificationRegState"};
inline constexpr SavedBool NotificationRegFCMState{"NotificationRegFCMState"};
inline constexpr SavedText NotificationRegFCMTopic{"NotificationRegFCMTopic"};
inline constexpr SavedInt NotificationFCMRefreshVer{"NotificationFCMRefreshVer"};
inline constexpr SavedBool NotificationForcedFCMRecovery{"NotificationForcedFCMRecovery", true};

// --- For developers ---

inline constexpr SavedBool LogEnabled{"LogEnabled", true};
inline constexpr SavedText LastReporterName{"LastReporterName"};
inline constexpr SaveDataField<std::vector<std::string>> ConsoleHistory{"ConsoleHistory"};
inline constexpr SavedBool UseLocalStatusFile{"UseLocalStatusFile"};
// While this is false, a debug or development build whose version file is empty or refused goes on
// as group "DEV" with data version -1. Set it to true to see the errors that players would see.
inline constexpr SavedBool ShowVersionCheckErrorOnEditor{"ShowVersionCheckErrorOnEditor"};
inline constexpr SavedBool IAPEditorDeveloperMode{"IAPEditorUIMode"};
// This switch and the four after it are on until somebody turns them off, so a fresh device runs
// with all of them.
inline constexpr SavedBool BattleStageTestMode{"BattleStageTestMode", true};
inline constexpr SavedBool LoadTextTable{"LoadTextTable", true};
inline constexpr SavedBool LoadTextLocalString{"LoadTextLocalString", true};
inline constexpr SavedBool LoadEditorEffectAndEffectPathTable{"LoadEditorEffectAndEffectPathTable", true};
inline constexpr SavedBool DoNotSaveFontAsset{"DoNotSaveFontAsset", true};

// --- One for each of something ---

// Until the day of the month changes.
bool GetDontShowEventImagesToday();
// False takes the mark back at once, without waiting for the next day.
void SetDontShowEventImagesToday(bool hidden);

// Whether the list of targets shows them.
bool GetTargetSelectOption(TargetSelectOption option);
// A target that was never set counts as shown.
void SetTargetSelectOption(TargetSelectOption option, bool val);

// The abilities by which the lists of collections and of stones are filtered.
bool GetCollectionStatFilterSelected(MonsterAbilityType type);
// An ability that was never set counts as not selected, so a new one does not narrow the list
// unasked.
void SetCollectionStatFilterSelected(MonsterAbilityType type, bool selected);
bool GetBrekStoneStatFilterSelected(MonsterAbilityType type);
void SetBrekStoneStatFilterSelected(MonsterAbilityType type, bool selected);

// Absent without a preset.
List<int32_t> GetSkillPresetSelected(const std::string& presetId);
// Replaces the whole list of this preset; those of other presets have their own keys and stay as
// they are.
void SetSkillPresetSelected(const std::string& presetId, const std::vector<int32_t>& selecteds);

} // namespace ClientSaveData

} // namespace game
