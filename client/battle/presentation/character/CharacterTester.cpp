/*
 * Plays an animation at speed 0 and moves its time by hand each frame, so that the tester's own
 * clock drives it. It removes itself once the character or his model is gone or another animation
 * plays.
 */
#include "client/battle/presentation/character/CharacterTester.h"

#include "client/battle/presentation/character/Character.h"

namespace game {

void CharacterTester::Set(const std::string& ani) {
    if (!chr || (testani_ && testani_->name == ani)) return;
    chr->PlayAnimation(ani, AniType::None, 0, WrapMode::Loop, true);
    testani_ = chr->playingAni();
    editorTime_.Reset();
}

void CharacterTester::onFrame() {
    if (!chr || !chr->model) return object()->destroy();
    if (!testani_) return;
    if (chr->playingAni() != testani_) return object()->destroy();
    const float passed = editorTime_.deltaTime(), length = testani_->length();
    if (playing) testani_->time += passed;
    if (testani_->time < length) return;
    // Loop starts again at 0; any other mode rests at the end and clears playing.
    testani_->time = wrapmode == WrapMode::Loop ? 0 : length;
    playing &= wrapmode == WrapMode::Loop;
}

void CharacterTester::onDestroy() {
    if (!testani_ || !chr) return;
    testani_->setNormalizedTime(1);
    testani_->speed = 1;
    testani_->wrapMode = WrapMode::Once;
}

} // namespace game
