/*
 * Plays the outcome of one strengthening attempt as a timeline. Play hides the parts of an earlier
 * run and starts a routine that fills in the texts and icons, starts the sound and waits for the
 * timeline's end. Taps arrive separately in onFrame and move the same timeline, while the timeline
 * itself calls back through onMessage. The steps after Play go by result_, so it is set first.
 */
#include "client/upgrade/strengthening/ItemStrengthenResultEff.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/ModelViewer.h"
#include "engine/device/Input.h"
#include "records/team/items/ItemSchema.h"

namespace game {

AUTHORED(ItemStrengthenResultEff, WidgetWindow, pd, resultRoot, successEff, failEff, destroyedEff, damagedEff,
         downEff, tmp_success, tmp_fail, tmp_destroyed, tmp_damaged, tmp_down, mat0, mat1, icon, abilBefore,
         abilAfter, optional(modelViewer))

using enum ItemStrengthenResult;

// Damaged, Downgraded and Destroyed share one sound. The short mode of ItemStrengthenWindow picks
// its sound here too.
const char* ItemStrengthenResultEff::soundOf(ItemStrengthenResult result) {
    if (result == Success) return "reinforce_result_success";
    return result == Failed ? "reinforce_result_failure" : "reinforce_result_damaged";
}

GlobalRoutine ItemStrengthenResultEff::Play(ItemStrengthenResult result, int32_t before,
                                            const std::shared_ptr<ItemSchema>& after, ItemType stoneType) {
    result_ = result;
    if (modelViewer) modelViewer->LoadNull();
    for (SceneObject* const each :
         {resultRoot.get(), successEff.get(), failEff.get(), destroyedEff.get(), damagedEff.get(),
          downEff.get(), abilBefore->object(), abilAfter->object()}) {
        each->setActive(false);
    }
    pd->setTime(0); // a tap before the first step skips nothing
    routine_ = GlobalRoutine::Get(this, doPlay(before, after, stoneType));
    return routine_;
}

// The item is taken by value because the coroutine goes on after its caller has returned; a
// reference could dangle after the first co_await.
Routine ItemStrengthenResultEff::doPlay(int32_t before, std::shared_ptr<ItemSchema> after,
                                        ItemType stoneType) {
    pd->setTime(0);
    pd->play();
    tell(before, after, stoneType);
    sfxResult_ = SoundPlayer::PlaySfx(soundOf(result_));
    co_await nextFrame();
    resultRoot->setActive(true);
    // A tap in onFrame sets the time to the duration, so skipping ends this wait as well.
    co_await until([this] { return pd->time() >= pd->duration(); });
    if (modelViewer) modelViewer->changeStandAnimation();
    // Close repeats this step, since the player may close the window before the routine gets here.
    if (TutorialMgr::curDoneTutorialType == TutorialInfoType::Info_E_Strengthen_2) {
        TutorialMgr::ForceShowTutorial(object(), TutorialInfoType::Info_E_Strengthen_3);
    }
}

void ItemStrengthenResultEff::tell(int32_t before, const std::shared_ptr<ItemSchema>& after,
                                   ItemType stoneType) {
    GUIHelper::setFormat(tmp_success, after->strengthen);
    // The level that was tried: for an item at 7 this shows 8. The next three labels get 8 and the
    // level that the item has now.
    GUIHelper::setFormat(tmp_fail, before + 1);
    for (Label* const each : {tmp_destroyed.get(), tmp_damaged.get(), tmp_down.get()}) {
        GUIHelper::setFormat(each, before + 1, after->strengthen);
    }
    successEff->setActive(result_ == Success);
    failEff->setActive(result_ == Failed);
    destroyedEff->setActive(result_ == Destroyed);
    damagedEff->setActive(result_ == Damaged);
    downEff->setActive(result_ == Downgraded);

    const auto former = ItemSchema::createTmp(after->type);
    // The copy brings the new level with it, so the former one must be written afterwards. The
    // real item stays untouched.
    former->CopyFrom(*after);
    former->strengthen = static_cast<uint8_t>(before);
    for (ItemIconWidget* const each : {mat0.get(), mat1.get(), icon.get()}) each->clickable = false;
    mat0->Set(former, true);
    mat1->Set(stoneType, true);
    icon->Set(after, true);
    // The other results leave both ability panels hidden, as Play set them.
    if (result_ != Success) return;
    abilBefore->object()->setActive(true);
    abilAfter->object()->setActive(true);
    abilBefore->SetItem(mine().level(), *former, mine().raceType());
    abilAfter->SetItem(mine().level(), *after, mine().raceType());
}

// --- Its end ---

void ItemStrengthenResultEff::onFrame() {
    WidgetWindow::onFrame();
    if (!Input::wentDown(Key::pointer)) return;
    if (pd->time() < pd->duration()) {
        pd->setTime(pd->duration());
    } else {
        Close();
    }
}

bool ItemStrengthenResultEff::Close() {
    SfxHandle::StopSafe(sfxResult_);
    routine_ = {};
    if (TutorialMgr::curDoneTutorialType == TutorialInfoType::Info_E_Strengthen_2) {
        TutorialMgr::ForceShowTutorial(object(), TutorialInfoType::Info_E_Strengthen_3);
    } else {
        // Counterpart of the setTriggerTutorial call in ItemStrengthenWindow::answered, which must
        // have run before this window closes.
        TutorialMgr::activateTriggerTutorial(TutorialInfoType::Info_09_3);
    }
    return WidgetWindow::Close();
}

// --- What its timeline does ---

void ItemStrengthenResultEff::onMessage(std::string_view name, const std::any& argument) {
    // The pointer form of any_cast gives null for another type instead of throwing, so a
    // "setActive" without a bool is ignored.
    const bool* const on = std::any_cast<bool>(&argument);
    if (name == "setActive" && on) setActive(*on);
    if (name == "OnDisolve") OnDisolve();
}
void ItemStrengthenResultEff::setActive(bool on) {
    pd->object()->setActive(on);
}
void ItemStrengthenResultEff::OnDisolve() {
    // The timeline may send this for other results too; their icon stays.
    if (result_ == Destroyed) icon->Clear(ItemIconWidget::State::Empty2);
}

} // namespace game
