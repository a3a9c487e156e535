#pragma once

#include <vector>

#include "data/collections/CrestBingoType.h"
#include "engine/objects/SceneObject.h"

namespace game {

class CollectionInfo;

// The lines over the crest board, one for every five crests of a colour that stand in a row, and the
// celebration of a board that has only one colour.
class CrestBingoLines : public Component {
public:
    using Lines = std::vector<Ref<SceneObject>>;
    Lines horizontalBingoLine, verticalBingoLine, diagonalBingoLine; // each shines by the particles below it

    void CheckBingo(const CollectionInfo& crests);
    // The celebration, once for each board of one colour.
    void AllBingoAnim(bool isAllBingo);
    void celebrateAgain(); // the next board of one colour is a new one
    bool celebrates() const { return static_cast<bool>(running_); }

    void onDisable() override { end(); }
    COMPONENT

private:
    void checkKind(CrestBingoType kind, const CollectionInfo& crests, const Lines& lines);
    Routine celebrate();
    void resetRotations();
    void stopAll();
    void end();

    bool celebrated_ = false;
    Running running_;
};

} // namespace game
