/*
 * Keeps a list's cell objects so that they can be refilled instead of made anew. reserve makes up
 * the missing copies and shows as many as are asked for; the surplus stays hidden for later.
 * makeTemplate and putIntoView prepare a list that came without a template or a scroll view.
 */
#include "client/ui/lists/ListCells.h"

#include "client/ui/helpers/EngineHelper.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"

namespace game {

void ListCells::reserve(int32_t count, SceneObject* itemTemplate, SceneObject& list, const Vector3& scale) {
    // Destroyed cells go first, so that the size counts living ones and first() can serve as a
    // sample.
    std::erase_if(all, [](const Ref<SceneObject>& each) { return !each; });
    // Without a template the first cell is copied, along with whatever it shows at the moment.
    const SceneObject* from = itemTemplate ? itemTemplate : first();
    if (!from && count > 0) {
        Logger::Error(
            format("[SmartGrid] neither a template nor a child: {0}", EngineHelper::getPath(&list, ".")));
        return;
    }
    while (static_cast<int32_t>(all.size()) < count) {
        SceneObject* made = Templates::copy(*from, &list);
        // Numbered from the current size: Item_00, Item_09, Item_10. After a cell was destroyed a
        // number can occur twice, so names do not identify cells.
        made->name = format(all.size() < 10 ? "Item_0{0}" : "Item_{0}", all.size());
        made->setLocalScale(scale);
        all.push_back(made);
    }
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (all[i]) all[i]->setActive(static_cast<int32_t>(i) < count);
    }
}

void ListCells::hide() {
    for (SceneObject* each : objs()) each->setActive(false);
}

// Leaves out destroyed cells, so a place in the result can differ from the place in `all`.
std::vector<SceneObject*> ListCells::objs() const {
    std::vector<SceneObject*> objs;
    objs.reserve(all.size());
    for (SceneObject* each : all) {
        if (each) objs.push_back(each);
    }
    return objs;
}

SceneObject* ListCells::makeTemplate(SceneObject& list, const ComponentType* widget) {
    SceneObject* made = widget ? Templates::makeWidget(*widget, &list) : nullptr;
    if (!made) made = new SceneObject("item", &list, false);
    Rect::of(*made);
    return made;
}

void ListCells::putIntoView(SceneObject& list) {
    SceneObject* parent = list.parent();
    if (!parent || !list.activeSelf()) return; // at the top of a template it stands alone
    auto* view = parent->get<ScrollView>();
    // A list that was already wrapped finds the view on its parent here, so a second call does not
    // wrap it again.
    if (!view) {
        SceneObject* around = SceneObject::create(list.name + "View", parent);
        Rect::of(*around).setSizeDelta({400, 300});
        // ListEmblem counts "well" among its grounds, so a list wrapped here can have an emblem.
        around->add<Image>()->style = "well";
        list.setParent(around, false);
        view = around->add<ScrollView>();
    }
    Rect& rect = Rect::of(list);
    rect.place("left 0 right 0 top 0 height 0");
    // Content that the view already has is kept.
    if (!view->content) view->content = &rect;
}

} // namespace game
