/*
 * Shows one entry of a filter, a category or a value in it, as an icon with a text, and reports
 * when the player taps it. labelOf gives the texts and GetIconPath the pictures; both let the
 * category decide whether the value is read as a member of some enumeration or, for labels, as the
 * name of an item. SetCategory makes the whole element clickable, while the longer Set uses the
 * optional tab and reports its new state.
 */
#include "client/inventory/filter/ItemFilterOptionElement.h"

#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/text/TextUtil.h"
#include "data/items/CostumeKindType.h"
#include "data/items/ItemData.h"

namespace game {

AUTHORED(ItemFilterOptionElement, Component, icon, tmpIconText, optional(tabCheck))

using CategoryType = ItemFilter::CategoryType;
using EquipType = ItemFilter::EquipType;

// --- Texts ---

std::string ItemFilterOptionElement::StringTagRemove(std::string text) {
    // Cuts one tag in each round until none is left: "<b>Rare</b>" becomes "Rare</b>" and then
    // "Rare".
    for (;;) {
        const std::size_t from = text.find('<'), to = text.find('>');
        // A '>' ahead of the first '<' ends the work, and later tags stay in the text. Without
        // that test the length to erase could wrap around.
        if (from == std::string::npos || to == std::string::npos || to < from) return text;
        text.erase(from, to + 1 - from);
    }
}

static std::string plain(std::string_view category, const FormatArg& key,
                         std::initializer_list<FormatArg> args = {}) {
    return ItemFilterOptionElement::StringTagRemove(textOf(category, key, args));
}

std::string ItemFilterOptionElement::labelOf(CategoryType category) {
    return plain("ItemFilterCategory", category);
}

// The name of a grade with its category. For an unidentified one it is like "Unidentified armor B".
static std::string equipLabel(CategoryType category, EquipType value) {
    std::string things = ItemFilterOptionElement::labelOf(category);
    // Up to Unidentified_RS the odd numbers are the unidentified grades.
    const bool isHidden = value <= EquipType::Unidentified_RS && static_cast<int32_t>(value) % 2 == 1;
    if (isHidden) {
        things = plain("ItemFilterEquip", "Unidentified") + " " + things;
        // Steps back to the plain grade, whose text is used for both: Unidentified_B is 3 and
        // becomes 2, B. The prefix has already gone into things.
        value = EquipType{static_cast<int32_t>(value) - 1};
    }
    return plain("ItemFilterEquip", value, {things});
}

std::string ItemFilterOptionElement::labelOf(CategoryType category, const std::string& value) {
    if (ItemFilter::isEquip(category)) {
        const auto type = ItemFilter::find<EquipType>(value);
        // A name that is no EquipType gets an empty text.
        return type ? equipLabel(category, *type) : "";
    }
    switch (category) {
        case CategoryType::Consumable:
            return plain("ItemFilterMaterial", value);
        case CategoryType::Pet:
        case CategoryType::Vehicle:
            return plain("ItemFilterPetVehicle", value);
        case CategoryType::CostumeKindType:
            return plain("CostumeKind", value);
        default:
            // What is left for this case are mainly the categories that hold item names. One
            // without item data gets an empty text.
            const ItemData* const item = Data::GetItemData(EnumUtil<ItemType>::Parse(value, true));
            return item ? ItemDescTool::BuildName(item->id) : "";
    }
}

// --- Pictures ---

static std::string equipIcon(EquipType value) {
    using enum EquipType;
    const auto number = static_cast<int32_t>(value);
    // Rounds down to the even number, so that both forms of a grade share a picture:
    // Unidentified_B, 3, gives 2 and "grade_b".
    if (value <= Unidentified_RS) return "grade_" + toLower(toText(EquipType{number - number % 2}));
    // The pictures of classes do not follow the names of the members, so they are written out. A
    // new class needs a case here, or it falls to the default and is taken for a number of slots.
    switch (value) {
        case Archer:
            return "class_shadowarrow";
        case Crusader:
            return "class_crusader";
        case Healer:
            return "class_panacea";
        case Warrior:
            return "class_barbarian";
        case Wizard:
            return "class_darkwizard";
        case Warlock:
            return "class_darkmage";
        case Knight:
            return "class_swordmaster";
        case Saint:
            return "class_saint";
        case Gunner:
            return "class_musketier";
        case Assassin:
            return "class_assassin";
        case SorceryKnight:
            return "class_SorceryKnight";
        case Slayer:
            return "class_slayer";
        case Guardian:
            return "class_guardian";
        case Strengthen_0_5:
        case Strengthen_6_10:
        case Strengthen_11_15:
            return "equip_strengthen";
        default:
            // Option_2 is 23 and Option_0 is 21, which gives "equip_slot02".
            return format("equip_slot0{0}", number - static_cast<int32_t>(Option_0));
    }
}

// The icon of a kind of costume. The normal and the premium kind of a slot have the same one.
static std::string costumeIcon(CostumeKindType kind) {
    static constexpr const char* places[] = {"costumeset", "face", "glass", "mask",   "wiest",
                                             "wing",       "hair", "hat",   "headacc"};
    // Kinds 3 and 4 both give 1, "face". None must not get here, as 0 - 1 wraps around to a huge
    // index; GetIconPath tests for it. The nine places cover the kinds 1 to 18.
    return places[(static_cast<std::size_t>(kind) - 1) / 2];
}

TexturePath ItemFilterOptionElement::GetIconPath(CategoryType category, const std::string& value) {
    const auto path = [](const char* text, const auto&... names) {
        return TexturePath(format(text, names...));
    };
    const auto equip = ItemFilter::find<EquipType>(value);
    // The category has to be tested along with the name, because C is a grade in EquipType and in
    // PetVehicleType. For Pet it goes on to "icon/Box_sprite/Group_pet_c.png".
    if (ItemFilter::isEquip(category) && equip) return path("icon/filter/{0}.png", equipIcon(*equip));
    const auto costume = ItemFilter::find<CostumeKindType>(value);
    if (category == CategoryType::CostumeKindType && costume && *costume != CostumeKindType::None)
        return path("icon/Box_sprite/Group_{0}.png", costumeIcon(*costume));
    const bool isCompanion = category == CategoryType::Pet || category == CategoryType::Vehicle;
    if (isCompanion && ItemFilter::find<ItemFilter::PetVehicleType>(value))
        return path("icon/Box_sprite/Group_{0}_{1}.png", toLower(toText(category)), toLower(value));
    // Exp_1 gives "Icon/TemporaryItem/pet_exp_1.png".
    if (category == CategoryType::Consumable && ItemFilter::find<ItemFilter::PetVehicleConsumableType>(value))
        return path("Icon/TemporaryItem/pet_{0}.png", toLower(value));
    // The path stays empty for a name that does not fit its category, and for categories of items,
    // whose icons Set takes from the item data.
    return {};
}

// --- What it shows ---

void ItemFilterOptionElement::SetCategory(CategoryType category, std::function<void()> onclick) {
    icon->sign = Look::signOf(toText(category));
    tmpIconText->setText(labelOf(category));
    onClick(this, std::move(onclick));
}

void ItemFilterOptionElement::Set(CategoryType category, const std::string& value) {
    // These values are names of items, so the icon comes from the item and not from a path made of
    // the name.
    if (ItemFilter::isItemKind(category) || ItemFilter::isMaterialType(category)) {
        GUIHelper::setSprite(
            icon, ItemDescTool::getIcon(Data::GetItemData(EnumUtil<ItemType>::Parse(value, true))));
    } else {
        GUIHelper::setSprite(icon, GetIconPath(category, value));
    }
    tmpIconText->setText(labelOf(category, value));
}

void ItemFilterOptionElement::Set(CategoryType category, const std::string& value, bool isSelect,
                                  std::function<void(bool)> onclick) {
    Set(category, value);
    // Without the optional tab the element just shows the value, and onclick is dropped.
    if (!tabCheck) return;
    tabCheck->setSelected(isSelect);
    tabCheck->callback = [chosen = std::move(onclick)](TabMenu& tab) {
        // Toggled first, so that the callback is told the new state and not the old one.
        TabMenu::Toggle(tab);
        // Called without a test, so onclick must not be empty where there is a tab: an empty
        // std::function throws.
        chosen(tab.selected());
    };
}

} // namespace game
