/*
 * Runs one NPC of a field: its model, the display over its head, the circle under it, its speech
 * and its use by the hero. Show() and Hide() only record a wish; onFrame() turns it into a visible
 * state, making the model on first need and passing each change on to model, display and settings.
 * A click starts a quest, selects the NPC or sends the hero to it, and operate() then acts by the
 * type of its point. All speech goes through a single balloon, and isTalking() keeps lines from
 * cutting each other off.
 */
#include "client/field/npcs/LobbyNpc.h"

#include <algorithm>

#include "battle/events/OperateType.h"
#include "battle/monsters/Monster.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/huds/ChatBalloon.h"
#include "client/battle/huds/EntityHuds.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/battle/view/stage/SceneObjectHolder.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/NpcModel_CastleTowerPoint.h"
#include "client/field/npcs/NpcModel_Chr.h"
#include "client/field/npcs/NpcModel_Object.h"
#include "client/field/npcs/NpcModel_Resource.h"
#include "client/news/HarvestManager.h"
#include "client/texts/FieldDescTool.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTask.h"
#include "data/store/StoreMenuTable.h"
#include "engine/templates/Templates.h"
#include "state/quests/QuestInfo.h"

namespace game {

AUTHORED(LobbyNpc, Component)

LobbyNpc::LobbyNpc() : nullModel_(std::make_unique<NullModel>()) {}
LobbyNpc::~LobbyNpc() = default;

LobbyNpc* LobbyNpc::create(const std::shared_ptr<const NpcPointData>& npcPoint, SceneObject* npcParent,
                           FieldSettingNpc& setting) {
    auto* const made = SceneObject::create(npcPoint->id, npcParent)->add<LobbyNpc>();
    made->init(npcPoint, setting);
    return made;
}

static bool isTouchable(NpcType type) {
    return type == NpcType::Normal || type == NpcType::WarpPointIn || type == NpcType::Resource ||
           type == NpcType::Operate || NpcPointDataUtil::IsShop(type);
}

void LobbyNpc::init(const std::shared_ptr<const NpcPointData>& point, FieldSettingNpc& npcSetting) {
    npcPoint = point;
    setting = &npcSetting;
    // Settings made by FieldSettingNpc::create() already hold their own copy of a point; others
    // get the field's row here. operateDist() reads the point from the settings, not from this
    // view.
    if (!setting->npcPoint) setting->npcPoint = point;
    if (setting->shopCategory == StoreMenuCategory::None) setting->shopCategory = point->shopCategory;
    // One that serves a quest starts hidden and waits for Show(); the rest appear with the next
    // frame.
    shouldShow_ = !point->isForQuest();
    object()->setPosition(StayOnGround::on(point->pos));
    if (isTouchable(point->npcType)) PickingTarget::AddTo(*object(), {0, 1.36f, 0}, {3, 3, 2}, *this);
    // init() has to come before show(), which stops the timelines of both lists and so must find
    // the strays that init() adds.
    setting->init();
    setting->show(shouldShow_);
    if (!point->isForQuest() && setting->npcOperSeqs.empty()) walkAlone();
}

// --- What it looks like ---

void LobbyNpc::doCreateModel() {
    const Vector3 here;
    const float angle = npcPoint->angle;
    try {
        if (npcPoint->npcType == NpcType::CastleBattleTowerPoint) {
            model_ = NpcModel_CastleTowerPoint::Create(setting, object(), here, angle);
        } else if (npcPoint->npcType == NpcType::Resource || npcPoint->npcType == NpcType::FishingPoint) {
            model_ = NpcModel_Resource::Create(setting, object(), here, angle);
        } else if (setting && setting->anim) {
            // The type of the point is asked first, so a herb or a fishing point keeps its
            // resource model even if its settings name an animation.
            model_ = NpcModel_Object::Create(*setting, *setting->anim, object());
        } else {
            model_ = NpcModel_Chr::createNpc(setting, object());
        }
    } catch (const std::exception& e) {
        Logger::Exception(e);
    }
    if (!model_) model_ = nullModel_.get();
    // A text for the end of a task needs the trigger too; the last argument tells whether there is
    // also something to say to those who pass.
    if (setting && setting->hasBalloonText())
        NpcChatBalloonTrigger::AddTo(*object(), *this, !setting->idleChatBalloon.empty());
    createHud();
}

void LobbyNpc::setStatus(bool show) {
    // Called in each frame, but only a change gets past this line. showing_ already has the new
    // value when the calls below run.
    if (show == std::exchange(showing_, show)) return;
    if (model_) model_->setStatus(show);
    if (hud_) hud_->setShouldShow(show);
    showWanted();
    if (setting) setting->show(show);
}

void LobbyNpc::onFrame() {
    // A child in its place hides the NPC without touching shouldShow_, so it returns by itself
    // once showingChild is cleared.
    const bool show = shouldShow_ && !showingChild;
    // The model must be there before setStatus(), which passes a change on only once; a model made
    // later would not hear that it is shown.
    if (show && !model_) doCreateModel();
    setStatus(show);
}

bool LobbyNpc::isShow() const {
    return model_ && model_->isOperatable();
}
Character* LobbyNpc::character() const {
    const auto* const somebody = dynamic_cast<const NpcModel_Chr*>(model_.get());
    return somebody ? somebody->getChr() : nullptr;
}

std::string LobbyNpc::doGetName(const NpcPointData& point) {
    // Gates come first and ignore dispName: they are named after the warp point in resourceId, or
    // after the field in arg when that is empty. For the others a dispName goes before the name by
    // type, and the race is the last resort.
    if (point.npcType == NpcType::WarpPointIn) {
        return point.resourceId.empty() ? FieldDescTool::buildFieldName(point.arg.get())
                                        : FieldDescTool::buildFieldWarpPointName(point.resourceId.get());
    }
    if (!point.dispName.empty()) return MonsterDescTool::BuildName(RaceType(point.dispName));
    if (point.npcType == NpcType::Resource) return ItemDescTool::BuildName(point.resourceId, true);
    if (point.npcType == NpcType::FishingPoint) return "";
    if (point.npcType == NpcType::CastleBattleTowerPoint)
        return MonsterDescTool::BuildCastleBattleTowerName(point.id);
    return MonsterDescTool::BuildName(point.race);
}

void LobbyNpc::createHud() {
    // Does nothing while a display exists, so both doCreateModel() and Reset() may call it; after
    // destroyHud() it makes a new one.
    if (hud_ || !setting || !NpcHud::Check(*this)) return;
    hud_ = HudBase<>::create<NpcHud>(*this, ResourcePath("UI/Combat/NpcHud"));
    if (!hud_) return;
    // After a Reset() the NPC may be visible already, and setStatus() would then see no change to
    // pass on.
    hud_->setShouldShow(showing_);
    showWanted();
    if (auto* const tower = dynamic_cast<NpcModel_CastleTowerPoint*>(model_.get())) tower->setHud(hud_);
}
void LobbyNpc::destroyHud() {
    if (hud_) hud_->destroy();
    hud_ = nullptr;
    if (baloon_) baloon_->destroy();
    baloon_ = {};
}

void LobbyNpc::Reset() {
    // Without a model there is nothing to take over: doCreateModel() sets up display and trigger
    // when the NPC is first shown.
    if (!model_) return;
    createHud();
    NpcChatBalloonTrigger::AddTo(*object(), *this, setting && !setting->idleChatBalloon.empty());
    model_->Reset();
}

void LobbyNpc::destroy() {
    // The wish goes first, or the next onFrame() would make a new model. setStatus() follows while
    // model_ is still set, so that the model hears of being hidden before it is destroyed.
    shouldShow_ = false;
    setStatus(false);
    if (model_) model_->destroy();
    model_ = nullptr;
    destroyHud();
    hideCircle();
}

// --- The circle under it: always there while a quest needs it, else while it is chosen ---

void LobbyNpc::showCircle(const std::string& circleType, bool always) {
    // The old circle goes back to the pool before another is taken, so the NPC holds at most one.
    hideCircle();
    circle_ = BattleResourcePool::allocTargetCircle(circleType);
    if (!circle_) return;
    if (SceneObjectHolder::Instance) circle_->setParent(SceneObjectHolder::Instance->tr);
    auto& circle = *circle_->get<TargetCircleEffect>();
    circle.target = object();
    circle.showAlways = always;
    circle.refreshPosRot();
}
void LobbyNpc::hideCircle() {
    // Cleared before the circle is pooled, so that it is not handed on still marked as always
    // shown.
    if (circle_) circle_->get<TargetCircleEffect>()->showAlways = false;
    BattleResourcePool::poolResource(circle_);
}
void LobbyNpc::onPicked(bool show) {
    // A circle that a quest keeps there is neither replaced when the NPC is chosen nor taken away
    // when the choice ends.
    if (circle_ && circle_->get<TargetCircleEffect>()->showAlways) return;
    if (show) {
        showCircle("me", false);
    } else {
        hideCircle();
    }
}

// --- What it says ---

bool LobbyNpc::isTalking() const {
    return baloon_ && baloon_->ShouldShow();
}
void LobbyNpc::say(const std::string& text) {
    // The balloon is made with the first words and kept for later ones. If none can be had, the
    // NPC stays silent and the next call tries again.
    if (!baloon_) {
        baloon_ = ChatBalloon::create();
        if (!baloon_) return;
        // The balloon may outlive this view, so the callback holds a Ref and falls back to no
        // offset once the view is gone.
        UIFollowTarget::StartFollow(
            object(), [view = Ref(this)] { return view ? view->getTagAddPos() : Vector3(); }, *baloon_);
    }
    baloon_->Show(text);
}

void LobbyNpc::tell(std::vector<std::string> messages) {
    start(speak(std::move(messages)));
}
// The messages are taken by value because the routine runs on after tell() has returned.
Routine LobbyNpc::speak(std::vector<std::string> messages) {
    for (const std::string& each : messages) {
        // The wait comes before each message, the first included. An NPC that is hidden halfway
        // keeps the rest until it is shown again.
        co_await until([this] { return showing_ && !isTalking(); });
        say(each);
    }
}

static const NpcChatBalloonElement* findLine(const NpcChatBalloonData& speech, NpcChatType type) {
    const auto found = std::ranges::find(speech.elems, type, &NpcChatBalloonElement::type);
    return found == speech.elems.end() ? nullptr : &*found;
}
static const NpcChatBalloonData* speechOf(const FieldSettingNpc* setting) {
    const auto* const table = LocalData::NpcChatBalloonTable();
    return setting && table ? table->Find(setting->idleChatBalloon) : nullptr;
}
static const NpcChatBalloonElement* pickGreeting(const NpcChatBalloonData& speech) {
    // Both kinds of greeting go into one list: two lines of the first and one of the second make
    // three to draw from. An empty list is left before the draw, which needs at least one entry.
    std::vector<const NpcChatBalloonElement*> greetings;
    for (const NpcChatBalloonElement& each : speech.elems) {
        const bool isOne = each.type == NpcChatType::Greeting1 || each.type == NpcChatType::Greeting2;
        if (isOne) greetings.push_back(&each);
    }
    if (greetings.empty()) return nullptr;
    return greetings[static_cast<std::size_t>(
        MersenneTwister::Range(0, static_cast<int32_t>(greetings.size())))];
}

void LobbyNpc::onStay() {
    const NpcChatBalloonData* const speech = speechOf(setting);
    if (!speech || !showing_ || isTalking()) return;
    // While a task leads the hero here, the line for the start of a quest goes first; a speech
    // without such a line falls back to a greeting.
    const auto* line = task() ? findLine(*speech, NpcChatType::QuestStart) : nullptr;
    if (!line) line = pickGreeting(*speech);
    if (!line) return;
    SoundPlayer::PlayNpcBoolVoice(line->voiceFile);
    say(line->msg.GetMsg(LocalData::CurLanguage()));
}

void LobbyNpc::onQuestProcess(NpcChatType type) {
    // An event that comes while the NPC is talking is dropped, not kept for later.
    if (!setting || isTalking()) return;
    // The end of a task has its text in the settings, not in the table, so this branch returns
    // even when that text is empty.
    if (type == NpcChatType::TaskComplete) {
        if (!setting->taskCompleteBalloon.empty())
            say(LocalStringMgr::getString("dialogmessage", setting->taskCompleteBalloon));
        return;
    }
    const NpcChatBalloonData* const speech = speechOf(setting);
    const auto* const line = speech ? findLine(*speech, type) : nullptr;
    if (line) say(line->msg.GetMsg(LocalData::CurLanguage()));
}

// --- What players do with it ---

float LobbyNpc::operateDist() const {
    return setting && setting->npcPoint ? setting->npcPoint->operateDist : 0;
}

// Some gates lead to a certain point of a field, which may be this one.
void LobbyNpc::leave(int32_t questId) const {
    SoundPlayer::PlaySfx("warppoint");
    // Without a point to arrive at, arg alone names the field and the hero goes there directly.
    // Otherwise the pop-up takes over, but only if that field exists and has the point. The sound
    // plays in either case.
    if (npcPoint->resourceId.empty()) {
        GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(npcPoint->arg));
        return;
    }
    const FieldData* const field = Data::FieldTable()->Get(npcPoint->arg);
    WarpFieldPopUp* const popUp = IBattleUI::instance ? IBattleUI::instance->warpFieldPopUp() : nullptr;
    if (!popUp || !field || !field->findNpc(npcPoint->resourceId)) return;
    popUp->Show(npcPoint->arg, npcPoint->resourceId, true, questId > 0, false, {});
}

static OperateType workAt(const ResourceData& resource) {
    using Type = ResourceData::ResourceType;
    switch (resource.type) {
        case Type::search:
            return OperateType::Search;
        case Type::mine:
            return OperateType::Mine;
        case Type::fishing:
            return OperateType::Fishing;
        default:
            return OperateType::Harvest;
    }
}

void LobbyNpc::gather(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) const {
    // The cooldown belongs to this one point, by its uid, so other herbs of the same kind are not
    // held back by it.
    if (HarvestManager::IsInCooltime(getUid())) return;
    const bool isResource = npcPoint->npcType == NpcType::Resource;
    const ResourceData* const row =
        isResource ? Data::ResourceTable()->Get(npcPoint->resourceId.get()) : nullptr;
    // Only a resource needs a row, which decides the kind of work. A fishing point has none and
    // goes on with Fishing.
    if (isResource && !row) return;
    useHandler.operate(row ? workAt(*row) : OperateType::Fishing, heroMon, getUid(), questId, taskIdx);
}

static Way shopOf(const NpcPointData& point, StoreMenuCategory goods) {
    if (point.npcType == NpcType::EventShop) return {"EventShopWindow"};
    // The order matters: an NpcShop with the id "Town.Storekeeper" opens the storage whatever its
    // goods are, while an EventShop has been settled above by its type alone.
    if (point.id->ends_with(".Storekeeper"))
        return {"StorageWindow", ContentLockType::Warehouse, ContentType::Warehouse};
    const bool collects = StoreMenuCategoryUtil::IsCollectorShop(goods);
    return {collects ? "CollectorShopWindow" : "NpcShopWindow", ContentLockType::NpcStore};
}

// Opens the window that belongs to this kind of NPC. Shops get the NPC's id.
void LobbyNpc::offer() const {
    const std::string& id = npcPoint->id;
    switch (npcPoint->npcType) {
        case NpcType::NpcShop:
        case NpcType::EventShop:
            leadTo(shopOf(*npcPoint, setting ? setting->shopCategory : StoreMenuCategory::None), id);
            break;
        case NpcType::Identify:
            leadTo({"ItemIdentifyWindow", ContentLockType::ItemIdentify});
            break;
        case NpcType::FamilyShop:
            leadTo({"FamilyLeaveWindow", ContentLockType::NpcStore}, id);
            break;
        // An NPC of another type opens no window; operate() still goes on to setHeroDir().
        default:
            break;
    }
}

void LobbyNpc::operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) {
    // The result is ignored on purpose of the flow here: unlike a click, using the NPC goes on
    // whether or not a quest was activated.
    activateQuest();
    switch (npcPoint->npcType) {
        case NpcType::WarpPointIn:
            leave(questId);
            break;
        case NpcType::Resource:
        case NpcType::FishingPoint:
            gather(heroMon, useHandler, questId, taskIdx);
            break;
        case NpcType::CastleBattleTowerPoint:
            useHandler.operate(OperateType::BuildTower, heroMon, getUid(), questId, taskIdx);
            break;
        default:
            offer();
    }
    setHeroDir(heroMon);
}

PickingTarget::TargetType LobbyNpc::getTargetType() const {
    return npcPoint->npcType == NpcType::WarpPointIn ? PickingTarget::TargetType::Portal
                                                     : PickingTarget::TargetType::NPCShop;
}
bool LobbyNpc::isValid() const {
    return npcPoint->npcType != NpcType::Operate && npcPoint->npcType != NpcType::QuestPoint && isShow();
}
Vector3 LobbyNpc::getTagAddPos() const {
    // Before the first model exists, two metres serve as its height.
    return {0, model_ ? model_->getHeight() : 2.0f, 0};
}

void LobbyNpc::onClick() {
    IBattleUI* const ui = IBattleUI::instance;
    // A quest goes first: once activateQuest() has taken the click, the NPC is neither selected
    // nor walked to.
    if (!ui || activateQuest()) return;
    const bool isNormal = npcPoint->npcType == NpcType::Normal;
    // A Normal NPC is only selected, a shop is selected and walked to, and the rest, such as a
    // gate or a herb, are only walked to.
    if (isNormal || NpcPointDataUtil::IsShop(npcPoint->npcType)) {
        ui->setMainTarget(*this);
        onPicked(true);
    }
    if (!isNormal) ui->moveToNpc(*this);
}

} // namespace game
