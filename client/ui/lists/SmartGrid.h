#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "client/ui/lists/InitialSize.h"
#include "client/ui/lists/ListCells.h"
#include "client/ui/lists/ProviderSlot.h"
#include "core/containers/ContainerTraits.h"
#include "engine/objects/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

// A grid of any length. It makes only as many cells as its scroll view can show and fills them anew while the
// player scrolls. It is itself the layout of its cells: cellSize, spacing, padding and fixedColumns or
// fixedRows come with its template. Its object is the content of a scroll view, a bare one gets that too.
//
//     Ref<SmartGrid> grid;
//     ...
//     grid->SetData<MailRow>(mails, [](const Mail& mail, MailRow& row) { row.show(mail); }, true);
//
// A row's class needs nothing but its AUTHORED line: cells that lack it get it. When data changes, set it
// again, or with a provider of your own call Refresh(true).
class SmartGrid : public GridLayout {
public:
    // Where the data comes from. A window may be one itself.
    class IDataProvider {
    public:
        virtual int32_t count() const = 0;
        // Fills a cell, which may have shown something else before. Without `force` it only came into sight.
        virtual void Set(int32_t idx, SceneObject& obj, bool force) = 0;
        virtual ~IDataProvider() = default;
    };
    // Decides in place of the count whether `nothing` is shown.
    class IEmptyChecker {
    public:
        virtual bool isEmpty() = 0;
        virtual ~IEmptyChecker() = default;
    };
    // Shows the places without data, which are hidden otherwise.
    class IEmptySetter {
    public:
        virtual void SetEmpty(SceneObject& obj) = 0;
        virtual ~IEmptySetter() = default;
    };
    class NullProvider;
    template <class DataType, class WidgetType>
    class DataProvider;
    template <class DataType, class WidgetType>
    class DataProvider2;
    class DataProvider3;
    template <class DataType, class WidgetType>
    class FilteredDataProvider;
    template <class L, class WidgetType, class... Force>
    using RowFunction = std::type_identity_t<
        std::function<void(const internal::ElementType<L>& data, WidgetType& widget, Force... force)>>;

    // --- From the template ---
    Ref<ScrollView> scroll;        // none for that of the parent, if there is one
    Ref<SceneObject> title;        // a heading above the cells in sight, one line high
    Ref<SceneObject> itemTemplate; // what the cells are copies of; none for the first child
    Vector3 localScale = Vector3::one;
    Ref<SceneObject> nothing;           // shown when there is no data
    bool keepInitialSize = true;        // never smaller than at first
    bool reverse = false;               // the last data first
    bool fromBottom = false;            // the first row is the lowest, and the player scrolls up
    bool controlScrollSize = false;     // the scroll view becomes as large as the grid,
    Vector2 scrollMaxSize;              // up to this; it keeps its size along an axis of 0
    bool rebuildLayoutOnRefresh = true; // else the cells are placed at the end of the frame

    // Grids catch the pointer between their cells, so that they can be dragged there. The operators' setting.
    inline static bool AddImageToSmartGrid = true;

    // --- Data. With `refresh` it shows at once, else when the player scrolls ---

    // A component, such as the window itself, or a std::shared_ptr.
    void SetData(ProviderSlot<IDataProvider> provider, bool refresh);
    // A list, which is copied. The function shows an element in its row. Where WidgetType is an IView of the
    // elements, that comes first and may do without one.
    template <class WidgetType, class L>
    void SetData(const L& list, RowFunction<L, WidgetType> initFunc = {}, bool refresh = true);
    // The function alone shows an element. Its third argument is `force`.
    template <class WidgetType, class L>
    void SetData2(const L& list, RowFunction<L, WidgetType, bool> initFunc, bool refresh = true);
    // Without a list. It always shows at once.
    void SetData3(std::function<int32_t()> getCount,
                  std::function<void(int32_t idx, SceneObject& obj, bool force)> setter);
    void Clear();
    // Gives the template that widget; SetData does it too.
    template <class WidgetType>
    void useRows() {
        SceneObject* row = findTemplate(&ListCells::makeTemplate<WidgetType>);
        if (row) ListCells::widgetOf<WidgetType>(*row);
    }
    bool HasData() const { return provider_.get(); }
    // As data: a component, or a std::shared_ptr.
    void SetEmptyChecker(ProviderSlot<IEmptyChecker> checker) { emptyChecker_ = std::move(checker); }
    void SetEmptySetter(ProviderSlot<IEmptySetter> setter) { emptySetter_ = std::move(setter); }

    void Init(); // once; Refresh does it too
    // Without `force` only when the player has scrolled by a line, or the view has another size.
    void Refresh(bool force);

    // --- Scrolling ---
    void setPos(int32_t idx);  // to the line of that data
    void setPos2(Vector2 pos); // as ScrollView::setNormalizedPosition
    Vector2 GetScrollPos() const;
    ScrollView* Scroll() const { return scroll; }

    // --- Its cells ---
    std::vector<SceneObject*> Objs() const { return cells_.objs(); } // as they are shown, hidden ones too
    SceneObject* getFirst() const { return cells_.first(); }
    SceneObject* getFirstActivated() const;
    bool IsDataShowing(const std::function<bool(SceneObject&)>& test) const;
    Vector2 getCellSize() const { return cellSize; }
    Vector2 getSize() const;
    void setInitSize(Vector2 size);

    int32_t calcCountPerLine() const { return perLine(); }
    int32_t calcLineCount() const;
    int32_t calcViewLineCount() const; // with a spare one
    int32_t calcViewObjCount() const { return calcViewLineCount() * calcCountPerLine(); }
    int32_t calcStartViewLine() const; // the first one in sight

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int frameOrder() const override { return 1; } // when its scroll view has moved
    void onCreate() override;
    void onStart() override;
    void onLateFrame() override;
    void bare() override;
    COMPONENT

protected:
    std::vector<Place> arrange() override;

private:
    bool grid_vertical() const { return startAxis == Axis::Horizontal; } // its lines are rows
    float Vector2::*along() const { return grid_vertical() ? &Vector2::y : &Vector2::x; }
    float Vector2::*across() const { return grid_vertical() ? &Vector2::x : &Vector2::y; }
    bool hasTitle() const { return title && title->activeSelf(); }
    void measureCells();
    float lineStep() const;
    float viewLength() const;
    float scrolledBy() const;
    int32_t lastStart() const;
    Vector2 contentSize() const;
    void fitScroll(Vector2 size);
    bool resize();
    void reserveObj(int32_t needObjNum, int32_t objStartIdx);
    void fillCells(bool force);
    SceneObject* findTemplate(SceneObject* (*make)(SceneObject& list));

    // The lines for which there are cells.
    struct Shown {
        int32_t start = 0, lines = 0, perLine = 0;
        bool operator==(const Shown&) const = default;
    };

    ProviderSlot<IDataProvider> provider_;
    ProviderSlot<IEmptyChecker> emptyChecker_;
    ProviderSlot<IEmptySetter> emptySetter_;
    ListCells cells_;
    InitialSize initSize_;
    Shown shown_;
    int32_t objStartIdx_ = 0; // of the data in the first cell
    bool fillsWidth_ = false; // its cells share the width of the grid
    bool inited_ = false;
    bool sized_ = false;
};

} // namespace game

#include "client/ui/lists/SmartGridProviders.h"
