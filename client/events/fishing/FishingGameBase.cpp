/*
 * Runs the rounds of fishing: a wait, a bite, a mark on a gauge, a pull and its result, then the
 * next round. One routine at a time is kept in coMiniGame_, first the cast and after the pull the
 * pause that shows the result; stopping it halts the round. The mark moves apart from that
 * routine, so whatever ends a round has to stop both. Derived classes decide in open when the
 * first cast begins. The gold lasts from round to round, up to mostGold.
 */
#include "client/events/fishing/FishingGameBase.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/random/MersenneTwister.h"
#include "core/random/RandomSelector.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Canvas.h"

namespace game {

AUTHORED_RECORD(FishingGameBase::FishData, score, gold, icon)
AUTHORED(FishingGameBase, IPatchGame, bg, animNPC, objBalloonText, gaugeBar, objJudgments, objJudgmentPos,
         objGameActionTrigger, fishDatas, objRewardItem, imgItem, tmp_rewardGold, tmp_gold, objCool, objFail,
         audioSource_bgm, audioSource_effect, audioClips)

// --- Open and closed ---

void FishingGameBase::Show(bool active) {
    // The exchange gives back the old value, so Init runs at the first call only, even if that
    // call hides the game.
    if (!std::exchange(isInit_, true)) Init();
    if (!active) return close();
    object()->setActive(true);
    // The reset has to come before open, because it stops the running cast, and open may already
    // start a new one.
    ResetGame();
    open();
}

void FishingGameBase::Init() {
    GUIHelper::AddButtonHandler(objGameActionTrigger, [this] { OnClickGameAction(); });
    objJudgmentPos->posType = PositionAnimation::PosType::Anchor;
    // The mark must neither start by itself nor vanish at its end: GaugeGameStart and stopMark
    // move and halt it through its updating flag.
    objJudgmentPos->deactivateObject = objJudgmentPos->autoPlay = false;
}

void FishingGameBase::close() {
    coMiniGame_.stop();
    stopMark();
    audioSource_bgm->stop();
    audioSource_effect->stop();
    object()->setActive(false);
}

// Brings back the look of the wait before a bite, with the mark at its start. The gold caught so
// far is kept and only written anew.
void FishingGameBase::ResetGame() {
    coMiniGame_.stop();
    show("wait");
    for (SceneObject* const each : {gaugeBar.get(), objBalloonText.get(), objGameActionTrigger->object(),
                                    objFail.get(), objCool.get(), objRewardItem.get()})
        EngineHelper::setActive(each, false);
    showGold(tmp_gold);
    stopMark();
    objJudgmentPos->object()->get<Rect>()->anchoredPosition = objJudgmentPos->startPosition;
}

void FishingGameBase::showGold(Label* label) const {
    GUIHelper::setFormat(label, accumgold, mostGold);
}

void FishingGameBase::SoundPlayBGM() {
    audioSource_bgm->volume = SoundPlayer::MusicVolume();
    audioSource_bgm->loop = true;
    audioSource_bgm->play();
}
void FishingGameBase::cast(float firstWait) {
    coMiniGame_ = start(CoStartGame(firstWait));
}

// Scales the background evenly until it covers the screen.
void FishingGameBase::BgSetting() {
    const auto* const canvas = object()->getInParents<Canvas>();
    const auto* const scene = bg->get<Rect>();
    if (!canvas || !scene) return;
    const Vector2 screen = canvas->object()->get<Rect>()->size(), own = scene->size();
    // A size of zero would be divided by below.
    if (own.x <= 0 || own.y <= 0) return;
    const float factor = screen.x - own.x > screen.y - own.y ? screen.x / own.x : screen.y / own.y;
    bg->setLocalScale(Vector3::one * factor);
}

// --- A cast ---

Routine FishingGameBase::CoStartGame(float startTime) {
    co_await seconds(startTime);
    co_await seconds(MersenneTwister::instance.Next(2.0f, 5.0f));
    show("hit");
    playEffect(0, false);
    EngineHelper::setActive(objBalloonText, true);
    GaugeGameStart();
    co_await seconds(1);
    EngineHelper::setActive(objBalloonText, false);
    show("attack");
    playEffect(1, true);
}

void FishingGameBase::GaugeGameStart() {
    EngineHelper::setActive(gaugeBar, true);
    EngineHelper::setActive(objGameActionTrigger, true);
    objJudgmentPos->style = EaseValue::Style::Loop;
    // Each sweep begins at its start, wherever the last pull halted the mark.
    objJudgmentPos->elapsed = 0;
    objJudgmentPos->updating = true;
}
void FishingGameBase::stopMark() {
    objJudgmentPos->updating = false;
}

void FishingGameBase::OnClickGameAction() {
    // A pull within the first second after the bite comes while the cast is still waiting. Left
    // running, it would go on to show "attack" and start the looping sound over the result.
    coMiniGame_.stop();
    stopMark();
    const int32_t score = JudgmentScore();
    EngineHelper::setActive(objBalloonText, false);
    EngineHelper::setActive(objGameActionTrigger, false);
    EngineHelper::setActive(gaugeBar, false);
    show("finish");
    playEffect(2, false);
    OpenResult(score);
}

// Compares the mark with the four bounds by their x in the world. With bounds at -3, -1, 1 and 3,
// a mark at 0 gives 2, one at -3 or 2 gives 1, and one at 4 gives 0. With fewer than four bounds
// the score is 0.
int32_t FishingGameBase::JudgmentScore() const {
    if (objJudgments.size() < 4) return 0;
    const float x = objJudgmentPos->object()->position().x;
    const auto bound = [this](std::size_t i) { return objJudgments[i]->position().x; };
    if (x > bound(1) && x < bound(2)) return 2;
    return (x >= bound(0) && x < bound(1)) || (x > bound(2) && x <= bound(3)); // no fish on the very line
}

// --- What it brings ---

const FishingGameBase::FishData* FishingGameBase::GetRandomFishDataByScore(int32_t score) const {
    std::vector<const FishData*> listFishData;
    for (const FishData& fish : fishDatas) {
        if (fish.score == score) listFishData.push_back(&fish);
    }
    if (listFishData.empty()) return nullptr;
    return listFishData[static_cast<std::size_t>(
        MersenneTwister::instance.Next(static_cast<int32_t>(listFishData.size())))];
}

// Whether the pull has failed depends on the fish and not on the score: a score of 0 still
// succeeds if fishDatas lists something for it.
void FishingGameBase::OpenResult(int32_t score) {
    const FishData* const fish = GetRandomFishDataByScore(score);
    imgItem->sign = fish ? fish->icon : Sign();
    if (fish) {
        // The label of the reward shows the full worth of the fish even where the sum is capped:
        // with mostGold at 1000, 990 and a fish of 25 make 1000, and the label says 25.
        accumgold = std::clamp(accumgold + fish->gold, 0, mostGold);
        GUIHelper::setFormat(tmp_rewardGold, fish->gold);
        showGold(tmp_gold);
    }
    EngineHelper::setActive(objRewardItem, fish != nullptr);
    EngineHelper::setActive(objCool, fish != nullptr);
    EngineHelper::setActive(objFail, !fish);
    coMiniGame_ = start(CoEndWait(2));
}

Routine FishingGameBase::CoEndWait(float time) {
    co_await seconds(time);
    coMiniGame_ = {}; // or the reset would end this one
    ResetGame();
    // Later rounds have no first wait, so only the random 2 to 5 seconds remain.
    coMiniGame_ = start(CoStartGame(0));
}

void FishingGameBase::show(const char* state) {
    // The names of the children have to match the states exactly; with an unknown state none of
    // them stays active.
    for (SceneObject* const each : animNPC->children()) each->setActive(each->name == state);
}

void FishingGameBase::playEffect(std::size_t clip, bool loops) {
    // A clip that the template does not list becomes null instead of reading past the end.
    audioSource_effect->clip = clip < audioClips.size() ? audioClips[clip] : nullptr;
    audioSource_effect->loop = loops;
    audioSource_effect->volume = SoundPlayer::SoundFxVolume();
    audioSource_effect->play();
}

} // namespace game
