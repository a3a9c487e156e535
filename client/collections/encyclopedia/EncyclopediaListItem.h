#pragma once

#include <string>

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Label.h"

namespace game {

class IEncyclopediaData;
class ItemIconWidget;

// How players see the entries of the encyclopedia.
namespace EncyclopediaTexts {

std::string nameOf(const IEncyclopediaData& entry);
// A text of its window. Where there is none, the key.
std::string wordFor(const std::string& key);

} // namespace EncyclopediaTexts

// An entry of the encyclopedia in the list: a thing, or the name of a group of things.
class EncyclopediaListItem : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> title;
    Ref<SceneObject> selected;

    void Set(const IEncyclopediaData& entry, bool isSelected);
    COMPONENT
};

// One of the parts into which a category is divided.
class EncyclopediaFilterItem : public Component {
public:
    Ref<Label> title;
    Ref<SceneObject> selected;
    COMPONENT
};

} // namespace game
