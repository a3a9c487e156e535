/*
 * Lights the lines over the crest board and runs the timed show for a board of one colour.
 * CheckBingo switches the line objects to match the collection, and AllBingoAnim starts the
 * coroutine that plays their particles in turn. Both work on the same objects, so CheckBingo
 * leaves rotations and particles alone while the coroutine runs. celebrated_ holds back a second
 * show until celebrateAgain clears it.
 */
#include "client/collections/crests/CrestBingoLines.h"

#include "client/ui/windows/Window.h"
#include "data/collections/CrestBuffTable.h"
#include "engine/scene/Particles.h"
#include "records/collections/CollectionInfo.h"

namespace game {

AUTHORED(CrestBingoLines, Component, several(5, horizontalBingoLine), several(5, verticalBingoLine),
         several(2, diagonalBingoLine))

static void playEffect(SceneObject& line, bool plays) {
    for (Particles* const effect : line.allInTree<Particles>(true)) plays ? effect->play() : effect->stop();
}
static void turn(SceneObject* line, float degrees) {
    if (line) line->setLocalRotation(Quaternion::Euler(0, 0, degrees));
}

// --- Which there are ---

void CrestBingoLines::CheckBingo(const CollectionInfo& crests) {
    if (!celebrates()) resetRotations();
    checkKind(CrestBingoType::Horizontal, crests, horizontalBingoLine);
    checkKind(CrestBingoType::Vertical, crests, verticalBingoLine);
    checkKind(CrestBingoType::Diagonal, crests, diagonalBingoLine);
}

// Lets lines shine that are new.
void CrestBingoLines::checkKind(CrestBingoType kind, const CollectionInfo& crests, const Lines& lines) {
    for (int32_t i = 0; i < std::ssize(lines); ++i) {
        SceneObject* const line = lines[i];
        if (!line) continue;
        const bool isOn = crests.CheckCrestBingoLine(kind, i, Data::CrestBuffTable());
        // Has to be read before setActive, since the line's own active flag is the record of the
        // last check. A line that was already on gets false here, and its particles are stopped
        // below.
        const bool isNew = isOn && !line->activeSelf();
        line->setActive(isOn);
        if (isOn && !celebrates()) playEffect(*line, isNew);
    }
}

void CrestBingoLines::resetRotations() {
    for (SceneObject* const line : horizontalBingoLine) turn(line, 0);
    for (SceneObject* const line : verticalBingoLine) turn(line, 0);
    // The first diagonal leans at 45 degrees, the second at 135.
    for (std::size_t i = 0; i < diagonalBingoLine.size(); ++i) turn(diagonalBingoLine[i], i == 0 ? 45 : 135);
}

// --- The celebration ---

void CrestBingoLines::celebrateAgain() {
    end();
    celebrated_ = false;
}

void CrestBingoLines::AllBingoAnim(bool isAllBingo) {
    if (!isAllBingo) return celebrateAgain();
    // running() is tested first, so a call that fails it does not use up the one celebration.
    // After that exchange sets the flag and returns its old value: false starts the show, true
    // ends the call.
    if (!running() || std::exchange(celebrated_, true)) return;
    running_ = start(celebrate());
}

static void play(const CrestBingoLines::Lines& lines, bool plays = true) {
    for (SceneObject* const line : lines) {
        if (line) playEffect(*line, plays);
    }
}

void CrestBingoLines::stopAll() {
    for (const Lines* const lines : {&horizontalBingoLine, &verticalBingoLine, &diagonalBingoLine})
        play(*lines, false);
    resetRotations();
}

void CrestBingoLines::end() {
    // The coroutine is stopped before the rotations are reset, or it could turn the second
    // diagonal again. celebrated_ is left alone, so disabling the component does not by itself
    // earn another show.
    running_.stop();
    resetRotations();
}

// The second diagonal swings to the other side and back.
Routine CrestBingoLines::celebrate() {
    SceneObject* const second = diagonalBingoLine.size() > 1 ? diagonalBingoLine[1].get() : nullptr;
    co_await seconds(1.5f);
    stopAll();
    // Comes after stopAll, which puts this diagonal back to 135. 315 is 135 + 180: the same slant
    // with its ends swapped. The second stopAll undoes it, which is why the turn is repeated
    // before the last round.
    turn(second, 315);
    co_await seconds(0.5f);
    play(horizontalBingoLine);
    co_await seconds(0.5f);
    play(verticalBingoLine);
    co_await seconds(0.5f);
    play(diagonalBingoLine);
    co_await seconds(1);
    stopAll();
    co_await seconds(1);
    play(horizontalBingoLine);
    play(verticalBingoLine);
    turn(second, 135 + 180);
    play(diagonalBingoLine);
    co_await seconds(1);
}

} // namespace game
