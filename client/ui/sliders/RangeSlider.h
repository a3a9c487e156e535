#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "core/containers/ContainerExtention.h"
#include "core/generic/Type.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

namespace game {

// Chooses a span of an ordered list, such as grades from B to A: each end of it is dragged and snaps to the
// nearest value.
//
//     grades->Init(std::vector{GradeType::C, GradeType::B, GradeType::A}, showGrade);
//     const auto [from, to] = grades->GetRangeValue<GradeType>();
class RangeSlider : public WidgetBase, public IPointerDrag {
public:
    // What it shows, by index.
    class IDataProvider {
    public:
        virtual ~IDataProvider() = default;
        virtual int32_t elemCount() const = 0;
        virtual void SetMarker(int32_t idx, SceneObject& marker) = 0;
    };
    template <class T>
    class DataProvider;

    Ref<SceneObject> markerTemplate; // copied for each value, and never shown itself
    Ref<Rect> markerPivot;           // the track: the first value is at its left end, the last at its right
    Ref<Rect> slideRect;             // the span, from the left end of the track
    std::function<void(int32_t startIdx, int32_t endIdx)> onValueChanged; // at each step of a drag, and Reset

    // The setter decorates the marker of each value; it may be absent. The span is the whole list then.
    template <class T>
    void Init(std::vector<T> list,
              std::function<void(const std::type_identity_t<T>&, SceneObject& marker)> markerSetter = {}) {
        show(std::make_unique<DataProvider<T>>(std::move(list), std::move(markerSetter)));
    }
    void Reset() { DoSetRange(0, elemCount() - 1, true); }

    // Chooses the range by index; an end before the start counts as the start.
    void SetRange(int32_t start, int32_t end) { DoSetRange(start, end, false); }
    void DoSetRange(int32_t start, int32_t end, bool notify);

    // --- By value, of the type that the list has; with another one they log an error ---

    // What is not in the list counts as the end on its side.
    template <class T>
    void SetRange(const T& startValue, const T& endValue) {
        const auto* provider = providerOf<T>();
        if (!provider) return;
        const int32_t start = provider->GetIdx(startValue), end = provider->GetIdx(endValue);
        DoSetRange(std::max(start, 0), end < 0 ? elemCount() - 1 : end, false);
    }
    template <class T>
    std::pair<T, T> GetRange() const {
        const auto* provider = providerOf<T>();
        if (!provider) return {};
        return {provider->GetValue(startIdx_), provider->GetValue(endIdx_)};
    }
    template <class T>
    std::pair<T, T> GetRangeValue() const {
        return GetRange<T>();
    }

    int32_t elemCount() const { return dataProvider_ ? dataProvider_->elemCount() : 0; }

    void onFrame() override;
    void onDragBegin(PointerEvent& event) override;
    void onDrag(PointerEvent& event) override;
    void onDragEnd(PointerEvent& event) override;
    void bare() override;
    COMPONENT

private:
    template <class T>
    const DataProvider<T>* providerOf() const {
        const auto* provider = dynamic_cast<const DataProvider<T>*>(dataProvider_.get());
        if (!provider) logWrongType(typeOf<T>());
        return provider;
    }
    static void logWrongType(const Type& type);
    void show(std::unique_ptr<IDataProvider> dataProvider);
    void CreateMarkers(int32_t count);
    void placeMarkers();
    float step() const; // from one marker to the next
    float CalcLocalPos(int32_t idx) const { return step() * static_cast<float>(idx); }
    int32_t CalcIdx(float localPosX) const; // the nearest marker
    std::optional<int32_t> indexAt(Vector2 screenPoint) const;
    void SetSlideRect(int32_t start, int32_t end);

    int32_t startIdx_ = 0, endIdx_ = 0;
    std::vector<Ref<SceneObject>> markers_; // those that are not needed now are hidden
    float placedOn_ = 0;                    // the width of the track for which they have their places
    bool draggingLeft_ = false, draggingRight_ = false;
    std::unique_ptr<IDataProvider> dataProvider_;
};

template <class T>
class RangeSlider::DataProvider : public IDataProvider {
public:
    using MarkerSetter = std::function<void(const T&, SceneObject& marker)>;

    DataProvider(std::vector<T> list, MarkerSetter markerSetter)
        : list_(std::move(list)), markerSetter_(std::move(markerSetter)) {}

    int32_t elemCount() const override { return static_cast<int32_t>(list_.size()); }
    // The default value for an index outside the list.
    T GetValue(int32_t idx) const { return ContainerExtention::Get(list_, idx); }
    int32_t GetIdx(const T& val) const { // -1 when it is not there
        const auto at = std::ranges::find(list_, val);
        return at == list_.end() ? -1 : static_cast<int32_t>(at - list_.begin());
    }
    void SetMarker(int32_t idx, SceneObject& marker) override {
        if (markerSetter_) markerSetter_(GetValue(idx), marker);
    }

private:
    const std::vector<T> list_;
    const MarkerSetter markerSetter_;
};

} // namespace game
