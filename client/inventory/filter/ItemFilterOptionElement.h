#pragma once

#include <functional>
#include <string>

#include "client/inventory/filter/ItemFilter.h"
#include "client/ui/windows/Parts.h"
#include "core/assets/AssetPath.h"

namespace game {

// A cell in the lists of ItemFilterOptionWidget: the way to a category, or one of its values.
class ItemFilterOptionElement : public Component {
public:
    using CategoryType = ItemFilter::CategoryType;

    Ref<Image> icon;
    Ref<Label> tmpIconText;
    Ref<TabMenu> tabCheck; // absent where a value is only shown

    void SetCategory(CategoryType category, std::function<void()> onclick);
    void Set(CategoryType category, const std::string& value);
    // The callback gets whether the player has chosen it.
    void Set(CategoryType category, const std::string& value, bool isSelect,
             std::function<void(bool)> onclick);

    static std::string labelOf(CategoryType category);
    static std::string labelOf(CategoryType category, const std::string& value); // "Armor B"
    // The text without its tags, up to a ">" that ends none, as in "Lv. > 5".
    static std::string StringTagRemove(std::string text);
    // Empty where there is none.
    static TexturePath GetIconPath(CategoryType category, const std::string& value);

    COMPONENT
};

} // namespace game
