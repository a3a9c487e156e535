#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/skills/pets/CompanionDescPanel.h"

namespace game {

class IRebuyable;
class ModelViewer;

// The parts of the window of the player's pets and of that of his vehicles: a list, the model of the one that
// is chosen there, and what can be done.
class CompanionWindowBase : public WidgetWindow {
public:
    // Something that takes place over the list, such as a sale. While it is shown, it gets the taps there.
    class ISelectedFilter {
    public:
        virtual bool IsActive() const = 0;
        virtual bool IsSelected(const IRebuyable& entry) const = 0; // the list marks it, or leaves it out
        virtual bool RemoveIfSelected() const = 0;                  // leaves it out
        virtual void AddSelected(const std::shared_ptr<IRebuyable>& entry) = 0; // a tap
        virtual void releaseUnfit() = 0; // those that are gone by now, or have to stay; it is drawn anew

    protected:
        ~ISelectedFilter() = default;
    };

    Ref<SceneObject> objSubBg; // lies on the picture behind the windows; may be absent
    Ref<SmartGrid> list;
    Ref<TabMenu> Tab_SortDesc;                   // selected: the lowest grades first
    Ref<TabMenu> Tab_Lock;                       // selected: the chosen one is locked
    Ref<Button> Btn_SummonStone, Btn_SummonShop; // where new ones come from: one of the two is there
    Ref<Button> Btn_Sell, Btn_Combine, Btn_Feed;
    Ref<ModelViewer> modelViewer;

    virtual void OnSell() = 0; // begins to sell, or ends it
    COMPONENT
};

// A window sells, combines and feeds as soon as its template has a part of these classes. The buttons come
// with them.
template <class Row>
class CompanionSale : public WidgetWindow, public CompanionWindowBase::ISelectedFilter {
public:
    using List = std::vector<std::shared_ptr<Row>>;
    List sortedList; // what the window shows, in its order
    // Called when these companions are sold and gone. The window chooses another one, or offers to summon
    // one.
    std::function<void(const List& sold)> onSoldCallback;

    bool IsActive() const override { return isActive(); }
    bool RemoveIfSelected() const override { return true; }
};
template <class Row>
class CompanionCombination : public WidgetBase {
public:
    virtual void Set(std::function<void()> onCombined) = 0; // shows it
};
template <class Row>
class CompanionFeeding : public WidgetBase {
public:
    virtual void Set(const std::shared_ptr<Row>& companion) = 0; // shows it; for null it is hidden
    virtual const std::shared_ptr<Row>& fed() const = 0;         // null before
};

// What both windows do. Row is PetSchema or VehicleSchema.
template <class Row>
class CompanionWindow : public CompanionWindowBase {
public:
    using Companion = std::shared_ptr<Row>;
    using List = std::vector<Companion>;

    const Companion& selected() const { return _selected; } // in the window; null for none
    void Select(const Companion& companion); // null for the one that the hero has with him, or the first
    List Sort(List companions) const;        // as the window lists them
    Rect& FindFirst() const;                 // the place of the first one there, or else of the window

    void OnSell() override;
    void OnCombine();
    void OnFeed(); // begins to feed the chosen one, or ends it
    void OnLockToggle();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;

protected:
    virtual CompanionDescPanel<Row>& panel() const = 0;
    virtual ISelectedFilter* filter() const; // the one that is shown; null for none
    virtual bool isMarked(const Companion& each) const { return each == _selected; }
    virtual void onClicked(const Companion& tapped);
    virtual void closeModes(); // all that lies over the list
    void closeOverlays();      // of that, what takes no taps from the list
    virtual void offerTutorials();
    void processEndPeriodCheck(); // one that was lent has gone back

    CompanionSale<Row>* sale() const { return object()->template getInTree<CompanionSale<Row>>(true); }

private:
    CompanionCombination<Row>* combination() const {
        return object()->template getInTree<CompanionCombination<Row>>(true);
    }
    CompanionFeeding<Row>* feeding() const {
        return object()->template getInTree<CompanionFeeding<Row>>(true);
    }
    void InvalidateList();
    void onSoldMany(const List& sold);
    void rememberLatest() const;

    Companion _selected;
    uint64_t latestSeen_ = 0; // before it was opened: newer ones are marked
};

} // namespace game
