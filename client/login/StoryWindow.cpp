/*
 * Plays a story page by page, with a picture, a voice and a text that fades in and out. PlayStep
 * starts the loading of the pages and a second routine that waits for the wanted one, swaps it in
 * and starts its text. When the text is over, that routine asks for the next page, so the story
 * drives itself until the last one. The three routines share the list of loaded pages, which is
 * why they are stopped together before the pages go.
 */
#include "client/login/StoryWindow.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/assets/text/LocalData.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/texts/LoginStoryTable.h"
#include "engine/animation/Timeline.h"
#include "engine/audio/AudioListener.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(StoryWindow, Component, Btn_Left, Btn_Right, initImg, text)

void StoryWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Left, [this] { OnLeft(); });
    GUIHelper::AddButtonHandler(Btn_Right, [this] { OnRight(); });
    for (const auto& button : {Btn_Left, Btn_Right}) button->object()->setActive(false);
}

// --- Pages ---

void StoryWindow::PlayStep(int32_t stepIdx) {
    if (datas_.empty() || switching_) return;
    // Pages that are loaded or being loaded are not asked for again. After clearStoryObject the
    // list is empty, so the next call loads them anew.
    if (!loading_ && loadedObjs_.empty()) loading_ = startForLife(Prepare());
    const auto last = static_cast<int32_t>(datas_.size()) - 1;
    // With 3 rows, a step of 7 becomes 2 and a step of -1 becomes 0.
    switching_ = startForLife(DoPlayStep(static_cast<std::size_t>(std::clamp(stepIdx, 0, last))));
}
void StoryWindow::OnLeft() {
    if (stepIdx_ > 0) PlayStep(static_cast<int32_t>(stepIdx_) - 1);
}
void StoryWindow::OnRight() {
    // Adds to the index instead of subtracting from the size, which is unsigned and would wrap at
    // 0.
    if (stepIdx_ + 1 < datas_.size()) PlayStep(static_cast<int32_t>(stepIdx_) + 1);
}

void StoryWindow::clearStoryObject() {
    // The routines stop first, since Prepare would go on adding pages to the list that is emptied
    // below.
    for (Running* const each : {&loading_, &switching_, &textRoutine_}) each->stop();
    for (const auto& page : std::exchange(loadedObjs_, {})) {
        if (page) page->destroyNow();
    }
}

// Loads the pages, which lie below the text and the buttons.
Routine StoryWindow::Prepare() {
    for (std::size_t i = 0; i < datas_.size(); ++i) co_await PrepareObject(datas_[i]->templatePath);
}
Routine StoryWindow::PrepareObject(ResourcePath path) {
    const Ref<ObjectAsset> source = co_await AssetLoader::LoadSceneObjectAsync(path, true, false);
    SceneObject* const page = source ? source->make(object()) : nullptr;
    if (page) {
        page->setActive(false);
        page->toFirst();
    }
    // A page that failed to load still takes its place as null. Otherwise later pages would slip
    // out of step with their rows, and DoPlayStep could wait forever.
    loadedObjs_.emplace_back(page);
}

Routine StoryWindow::DoPlayStep(std::size_t stepIdx) {
    // Pages load in the order of their rows, so page 2 is there once the list holds 3 entries.
    co_await until([this, stepIdx] { return loadedObjs_.size() > stepIdx; });
    stepIdx_ = stepIdx;
    Btn_Left->object()->setActive(showBtns_ && stepIdx > 0);
    Btn_Right->object()->setActive(showBtns_ && stepIdx + 1 < datas_.size());
    setPage(loadedObjs_[stepIdx]);
    // The text routine of the page before would otherwise turn this page when its own time is up.
    textRoutine_.stop();
    textRoutine_ = startForLife(playTextScroll(datas_[stepIdx]));
}

void StoryWindow::setPage(SceneObject* page) {
    if (page_) page_->setActive(false);
    initImg->setActive(false);
    page_ = page;
    SoundPlayer* const sounds = SoundPlayer::Instance;
    if (sounds) sounds->endControlWithTimeline();
    if (!page) return;
    page->setActive(true);
    GUIHelper::setNativeSizeWithScale(page->getInTree<Image>(), false); // its picture covers the screen
    if (auto* const listener = page->getInTree<AudioListener>()) listener->setEnabled(false);
    if (sounds) sounds->volumeControlWithTimeline(page->getInTree<Timeline>());
}

// Shows the text of a page for as long as its timeline plays.
Routine StoryWindow::playTextScroll(const LoginStoryData* data) {
    constexpr float fade = 0.5f; // seconds
    const Ref<Timeline> timeline = page_ ? page_->getInTree<Timeline>() : nullptr;
    text->setText("");
    // Without a page or a timeline there is no length to go by, so the text stays empty and the
    // story waits for the buttons.
    if (!timeline) co_return;
    SoundPlayer::PlayNomalVoice(data->voicefile, true, data->voiceStartTime);
    text->setText(data->msg.GetMsg(LocalData::CurLanguage()));
    GUIHelper::FadeIn(text, fade);
    // The fade-in is part of this wait. A timeline of 8 seconds waits 7.5, fades out for 0.5 and
    // turns the page at 8.
    co_await realSeconds(timeline->duration() - fade);
    GUIHelper::FadeOut(text, fade);
    co_await realSeconds(fade);
    OnRight();
}

} // namespace game
