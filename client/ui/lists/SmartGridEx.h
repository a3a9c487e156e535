#pragma once

#include <any>
#include <functional>
#include <memory>
#include <vector>

#include "client/ui/lists/InitialSize.h"
#include "client/ui/lists/ListCells.h"
#include "client/ui/lists/ProviderSlot.h"
#include "core/containers/ContainerTraits.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/Layout.h"

namespace game {

// A list whose rows have heights of their own, such as lines of a chat. Like SmartGrid it makes only as many
// rows as can be seen, is itself their layout and the content of a scroll view.
//
//     Ref<SmartGridEx> lines;
//     ...
//     lines->SetData<ChatLine>(log, [](const ChatLog& each, ChatLine& line) { line.show(each); });
//
// Rows are measured once, when data is set or by Refresh(true).
class SmartGridEx : public Layout {
public:
    // The widget of a row. The one of the template tells how large a row will be.
    class ILayoutItem {
    public:
        virtual Vector2 getLayoutSize(const std::any& data) = 0;

    protected:
        ~ILayoutItem() = default;
    };
    class IDataGetter {
    public:
        virtual int32_t count() const = 0;
        virtual std::any Get(int32_t idx) const = 0; // what is measured; empty outside the list
        virtual void Set(int32_t idx, SceneObject& obj) = 0;
        virtual ~IDataGetter() = default;
    };
    template <class DataType, class WidgetType>
    class DataProvider;

    // --- From the template ---
    Ref<SceneObject> itemTemplate; // what the rows are copies of; none for the first child
    Vector3 localScale = Vector3::one;
    Ref<SceneObject> nothing;    // shown when there is no data
    bool keepInitialSize = true; // as large as its rows, and never smaller than at first
    // The first data is the uppermost, and few rows stand at the bottom. Else the first is the lowest.
    bool fromBottom = false;
    float spacing = 0;

    // --- Data ---

    // Asked for older data, with the count that is there, when the player pulls the list past its upper end.
    // Scrolling stops until data is set again.
    using MoreData = std::function<void(int32_t count)>;

    // A component, such as the window itself, or a std::shared_ptr. It never asks for more.
    void SetData(ProviderSlot<IDataGetter> provider, bool refresh);
    // A list, which is copied. It asks for more while remainCount is above 0.
    template <class WidgetType, class L>
    void SetData(
        const L& list,
        std::type_identity_t<std::function<void(const internal::ElementType<L>& data, WidgetType& widget)>>
            initFunc,
        MoreData moreData = {}, int32_t remainCount = 0) {
        if (!findTemplate()) itemTemplate = ListCells::makeTemplate<WidgetType>(*object());
        ListCells::widgetOf<WidgetType>(*itemTemplate);
        auto source = std::make_shared<DataProvider<internal::ElementType<L>, WidgetType>>();
        source->datas.assign(list.begin(), list.end());
        source->initFunc = std::move(initFunc);
        setSource(std::move(source), std::move(moreData), remainCount);
        Refresh(true);
    }
    bool HasData() const { return provider_.get(); }

    void Init(); // once; Refresh does it too
    // Without `force` only when other rows have come into sight, or when there are more or fewer.
    void Refresh(bool force);
    // To that row, counted from the lower end whatever stands there: 0 for the lowest position.
    void setPos(int32_t idx);

    std::vector<SceneObject*> Objs() const { return rows_.objs(); }
    SceneObject* getFirst() const { return rows_.first(); }
    int32_t FindIndex(const SceneObject* obj) const; // of the data that it shows, or -1
    void setInitSize(Vector2 size);

    // --- Heights ---
    float getLength(int32_t dataIdx) const; // of all rows up to that one, without gaps
    float getDataLength() const { return getLength(provider_.count() - 1); }

    int32_t calcLineCount() const { return provider_.count(); }
    int32_t calcStartViewLine() const;
    int32_t calcViewLineCount() const; // with a spare one
    int32_t calcViewObjCount() const { return calcViewLineCount(); }

    LayoutSize layoutWidth() override;
    LayoutSize layoutHeight() override;
    int frameOrder() const override { return 1; } // when its scroll view has moved
    void onLateFrame() override;
    void bare() override;
    COMPONENT

protected:
    std::vector<Place> arrange() override;

private:
    SceneObject* findTemplate();
    void setSource(ProviderSlot<IDataGetter> provider, MoreData moreData, int32_t remainCount);
    void askForMore();
    void measure();
    int32_t measured() const { return static_cast<int32_t>(starts_.size()) - 1; }
    float total() const { return measured() > 0 ? starts_.back() - spacing : 0; }
    Vector2 contentSize() const;
    void resize();
    float edge() const; // what is free before the first row
    float viewHeight() const;
    float aboveView() const;
    float belowView() const;

    ProviderSlot<IDataGetter> provider_;
    Ref<ScrollView> scroll_;
    ListCells rows_;
    std::vector<float> starts_{0}; // where each row begins, with the gaps before it, and the end
    float width_ = 0;              // of the widest row
    InitialSize initSize_;
    int32_t lastStartLine_ = -1;
    int32_t shownRows_ = 0;
    MoreData onLoadMoreData_;
    int32_t remainCount_ = 0;
    bool isLoadingMoreData_ = false;
    bool olderCame_ = false; // with the data that was set last
    bool inited_ = false;
};

// Shows the elements of a list, each by the WidgetType of its row.
template <class DataType, class WidgetType>
class SmartGridEx::DataProvider : public IDataGetter {
public:
    std::vector<DataType> datas;
    std::function<void(const DataType& data, WidgetType& widget)> initFunc;

    int32_t count() const override { return static_cast<int32_t>(datas.size()); }
    std::any Get(int32_t idx) const override {
        return idx >= 0 && idx < count() ? std::any(datas[idx]) : std::any();
    }
    void Set(int32_t idx, SceneObject& obj) override {
        const bool isThere = idx >= 0 && idx < count();
        obj.setActive(isThere);
        if (isThere && initFunc) initFunc(datas[idx], ListCells::widgetOf<WidgetType>(obj));
    }
};

} // namespace game
