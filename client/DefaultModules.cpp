/*
 * Adds the client's modules in a fixed order. AddDefaultModules goes through the short list of
 * outsideServices and then hands over to AddGameServices, which goes through the long list of
 * gameServices and applies the options once more. An entry is the Type of a class, and
 * ModuleManager::add gets it together with the caller's token. Each add is awaited before the next
 * begins, so a place in a list is also a place in time: the add of a module has ended before those
 * below it begin.
 */
#include "client/GameContentsModule.h"
#include "client/app/log/LogWriter.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/app/sound/AudioListenerManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/data/DataModule.h"
#include "client/assets/data/SpriteAtlasModule.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/BadWordChecker.h"
#include "client/assets/text/LocalData.h"
#include "client/battle/huds/CombatantHudPool.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/huds/HudTextEntryPool.h"
#include "client/battle/huds/UIFollowTarget.h"
#include "client/battle/presentation/effects/EffectAutoDestroy.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/looks/RendererEffectManager.h"
#include "client/battle/presentation/motion/LockRotate.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "client/battle/view/stage/SceneObjectHolder.h"
#include "client/collections/fieldguide/FieldGuideReceiver.h"
#include "client/hud/MainUIModule.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/inventory/AutoDestoryManager.h"
#include "client/inventory/sources/AcquirableInfoManager.h"
#include "client/inventory/sources/CraftInfoManager.h"
#include "client/modes/dice/DiceManager.h"
#include "client/modes/matches/CompetitionManager.h"
#include "client/modes/watching/ObserverManager.h"
#include "client/net/SyncedTickProvider.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/shortcuts/ItemUsageMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/news/BattleStatusTimes.h"
#include "client/news/ContentsLockManager.h"
#include "client/news/ForcedAppUpdateManager.h"
#include "client/news/GameNotificationManager.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NoticeDataManager.h"
#include "client/news/PeriodItemManager.h"
#include "client/news/SystemMsgStore.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/news/events/GlobalDropManager.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/platform/BatterySaver.h"
#include "client/platform/DeviceOrientationModule.h"
#include "client/social/chat/ChatClient.h"
#include "client/social/family/ProposeResponseWidget.h"
#include "client/store/StoreLockManager.h"
#include "client/store/offers/SpecialOfferManager.h"
#include "client/store/pictures/StoreImagePresetLoader.h"
#include "client/store/traders/EventShopWindow.h"
#include "client/tools/MiscModule.h"
#include "client/widgets/links/DeepLinkModule.h"
#include "client/widgets/links/UILinkActionManager.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "client/widgets/touches/ScreenEffectMgr.h"
#include "core/log/StepTime.h"

namespace game {

// The device and the game's files.
static const std::vector<const Type*>& outsideServices() {
    // Built at the first call and kept until the program ends. The loop in AddDefaultModules holds
    // a reference to the list while it waits for each module, so a list that lived only as long as
    // this call would be gone when the loop goes on.
    static const std::vector<const Type*> modules{
        &typeOf<DeviceOrientationModule>(),
        &typeOf<DataModule>(),
        &typeOf<LocalData>(),
        &typeOf<SpriteAtlasModule>(),
    };
    return modules;
}

// The order matters where one module uses another while it starts. GameContentsModule stands above
// EventDataManager, for example: its DoInit only hands out findEvent, which looks for the manager
// at each call and gives none while there is none, so this order works. OptionManager stands well
// before the end, so the modules below it are not added yet when its turn comes. A new module
// needs its header above and a line here, after those that it uses in its own start.
static const std::vector<const Type*>& gameServices() {
    // clang-format off
    static const std::vector<const Type*> modules{
        &typeOf<MiscModule>(),
        &typeOf<AssetLoader>(),
        &typeOf<AudioListenerManager>(),
        &typeOf<DeepLinkModule>(),
        &typeOf<SoundPlayer>(),
        &typeOf<BattleResourcePool>(),
        &typeOf<RendererEffectManager>(),
        &typeOf<LogWriter>(),
        &typeOf<ChatClient>(),
        &typeOf<CameraObstacleManager>(),
        &typeOf<LockRotate>(),
        &typeOf<StayOnGround>(),
        &typeOf<UIFollowTarget>(),
        &typeOf<TutorialMgr>(),
        &typeOf<GameGuideMgr>(),
        &typeOf<ShortcutSlotDataMgr>(),
        &typeOf<ItemUsageMgr>(),
        &typeOf<CombatantHudPool>(),
        &typeOf<HudTextEntryPool>(),
        &typeOf<HUDVisibleManager>(),
        &typeOf<BatterySaver>(),
        &typeOf<OptionManager>(),
        &typeOf<SceneObjectHolder>(),
        &typeOf<GameNotificationManager>(),
        &typeOf<GameContentsModule>(),
        &typeOf<DiceManager>(),
        &typeOf<CompetitionManager>(),
        &typeOf<ProposalListener>(),
        &typeOf<EventShopNews>(),
        &typeOf<FieldGuideWindow::GlobalNetReceiver>(),
        &typeOf<AutoFeedManager>(),
        &typeOf<AutoDestoryManager>(),
        &typeOf<SyncedTickProvider>(),
        &typeOf<UITemplatePool>(),
        &typeOf<ScreenEffectMgr>(),
        &typeOf<NoticeDataManager>(),
        &typeOf<StoreLockManager>(),
        &typeOf<ContentsLockManager>(),
        &typeOf<PeriodItemManager>(),
        &typeOf<EventDataManager>(),
        &typeOf<EventGameManager>(),
        &typeOf<SpecialOfferManager>(),
        &typeOf<GlobalDropManager>(),
        &typeOf<SpecialInfoManager>(),
        &typeOf<UILinkActionManager>(),
        &typeOf<TextureUpDownLoader>(),
        &typeOf<IngamePushManager>(),
        &typeOf<BattleStatusTimes>(),
        &typeOf<CraftInfoManager>(),
        &typeOf<AcquirableInfoManager>(),
        &typeOf<ContentsUnlockStore>(),
        &typeOf<BadWordChecker>(),
        &typeOf<SystemMsgStore>(),
        &typeOf<PvpSystemMsgStore>(),
        &typeOf<EffectAutoDestroyModule>(),
        &typeOf<ObserverManager>(),
        &typeOf<MainUIModule>(),
        &typeOf<StoreImagePresetLoader>(),
        &typeOf<ForcedAppUpdateManager>(),
    };
    // clang-format on
    return modules;
}

// A coroutine that may give way at each co_await and goes on when that module has been added. If
// an add throws, the exception leaves at once: the modules after it are not added, and neither of
// the two steps at the end is closed.
Routine ModuleManager::AddDefaultModules(TaskToken taskToken) {
    StepTime::start("DoAddDefaultModules");
    for (const Type* type : outsideServices()) co_await add(type, taskToken);
    // Awaited, so that the time of DoAddDefaultModules includes the whole second list and the
    // options.
    co_await AddGameServices(taskToken);
    StepTime::end("DoAddDefaultModules", true);
    // This step, unlike the one above, is not begun in this function.
    StepTime::end("module", true);
}

Routine ModuleManager::AddGameServices(TaskToken taskToken) {
    // One after another, not side by side: the options below must wait until the last add has
    // ended.
    for (const Type* type : gameServices()) co_await add(type, taskToken);
    OptionManager::applyAll(); // again: some options act on modules that are there only now
}

} // namespace game
