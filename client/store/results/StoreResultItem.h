#pragma once

#include <functional>

#include "client/store/results/StoreResultElem.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ItemIconWidget;

// The part of a card that moves. It turns over, flies away and comes back.
class StoreResultItemAnimation : public Component {
public:
    Ref<SceneObject> obj_fx_ui_card_result_s, obj_fx_ui_card_result_rs; // around cards of S, and above

    // Turns, which is heard. The action runs when the card is seen from its edge.
    void PlayFlip(GradeType grade, std::function<void()> onEdge);
    void PlayHighGrade(GradeType grade); // a hint of what is below
    void SetGradeEffect(GradeType grade);
    void ResetAnimation(); // still, where it belongs and without an effect

    // Flies between two places of the world; `isStart` says whether it grows or shrinks on its way.
    void MoveCard(const Vector3& from, const Vector3& to, std::function<void()> onComplete, bool isStart);
    Vector3 InitPos() const { return object()->parent()->position(); } // where it rests
    void ResetCard();                                                  // there again, hidden

    void onDisable() override;
    COMPONENT
};

// A card with something that the player got on its face. It lies on that at first.
class StoreResultItem : public WidgetBase {
public:
    Ref<SceneObject> root;        // as large as its list wants it
    Ref<SceneObject> back, front; // the back is a button
    Ref<ItemIconWidget> icon;
    Ref<Label> tmp_txt; // its name
    Ref<StoreResultItemAnimation> anim;

    // A card of the high grade or above is turned over by the player; the action, which may be absent, hears
    // of his tap.
    void Set(const StoreResultElem& elem, GradeType highGradeEffect,
             std::function<void(StoreResultItem&)> onClick);
    const StoreResultElem& Elem() const { return elem_; }
    static void show(const StoreResultElem& elem, ItemIconWidget& icon);
    bool IsHighGrade() const { return elem_.Grade() >= highGradeEffect_; }
    bool IsOpen() const { return isOpen_; } // or about to be

    void TurnDown(); // on its face again
    void OpenCard(); // turns over, unless that is up to the player
    void FlipCard();
    void SetFront(bool isFront);
    void SetGradeEffect() { anim->SetGradeEffect(elem_.Grade()); }
    void OnClickItemCard();
    void OnMoveComplete(); // it is back, and seen

    void onCreate() override;
    COMPONENT

private:
    StoreResultElem elem_;
    GradeType highGradeEffect_{};
    std::function<void(StoreResultItem&)> onClick_;
    bool isOpen_ = false;
};

} // namespace game
