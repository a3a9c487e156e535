/*
 * Loads the stage of a summoning on first use, plays it for each creature and holds the window
 * open until it is over. Set starts the play, and onPlayed ends it and shows the hint.
 */
#include "client/inventory/rewards/SummonWindow.h"

#include "client/assets/loading/AssetLoader.h"
#include "client/inventory/rewards/SummonEffect.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(SummonWindow, WidgetWindow, resPath, msg, bg)

void SummonWindow::onCreate() {
    onClick(bg, [this] { OnClick(); });
}

void SummonWindow::Set(const MonsterInfo& monsterInfo) {
    if (!summonEff_) {
        const ObjectAsset* const stage = AssetLoader::LoadSceneObject(ResourcePath(resPath), false, false);
        SceneObject* const made = stage ? stage->make(nullptr) : nullptr;
        summonEff_ = made ? made->get<SummonEffect>() : nullptr;
    }
    if (!summonEff_) return;
    playing_ = true;
    msg->setActive(false);
    summonEff_->Set(monsterInfo);
    summonEff_->object()->setActive(true);
    // The window may be gone when the stage finishes, so the callback holds a Ref and tests it.
    summonEff_->Play([self = Ref(this)] {
        if (self) self->onPlayed();
    });
}

void SummonWindow::onPlayed() {
    playing_ = false;
    msg->setActive(true);
}

void SummonWindow::OnClick() {
    Close();
}
bool SummonWindow::Close() {
    const bool isStaged = playing_ && summonEff_; // the stage goes with its scene, the window may stay
    return !isStaged && WidgetWindow::Close();
}

// Hiding the window also ends the presentation.
void SummonWindow::Show(bool show) {
    if (!show) {
        EngineHelper::setActive(summonEff_.get(), false);
        // Hidden midway, the window can't count on the callback of the stage; were playing_ left
        // true, Close would go on refusing.
        onPlayed();
    }
    WidgetWindow::Show(show);
}

} // namespace game
