#pragma once

#include <cstdint>
#include <type_traits>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// The objects of a list that are filled again and again, in the order in which they are shown.
class ListCells {
public:
    std::vector<Ref<SceneObject>> all;

    // Makes copies below the list until there are so many, and shows only so many.
    void reserve(int32_t count, SceneObject* itemTemplate, SceneObject& list, const Vector3& scale);
    void hide();
    std::vector<SceneObject*> objs() const;
    SceneObject* first() const { return all.empty() ? nullptr : all[0].get(); }

    // Those that lack the widget get a bare one.
    template <class WidgetType>
    static WidgetType& widgetOf(SceneObject& cell) {
        if constexpr (std::is_base_of_v<Component, WidgetType> && !std::is_abstract_v<WidgetType>) {
            return cell.need<WidgetType>();
        } else {
            return *Ref(cell.get<WidgetType>());
        }
    }
    // A template for a list that has none: that of the widget, or an empty one. Inactive.
    template <class WidgetType>
    static SceneObject* makeTemplate(SceneObject& list) {
        if constexpr (requires { WidgetType::classType(); })
            return makeTemplate(list, &WidgetType::classType());
        return makeTemplate(list, nullptr);
    }
    // A plain list becomes the content of a scroll view, which is made where its parent is none.
    static void putIntoView(SceneObject& list);

private:
    static SceneObject* makeTemplate(SceneObject& list, const ComponentType* widget);
};

} // namespace game
