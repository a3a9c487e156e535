/*
 * Gives an image a second picture through a child object that is made on the first request and
 * reused afterwards: later calls swap the child's sprite or switch the child on and off.
 */
#include "client/ui/display/SubImgHolder.h"

#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(SubImgHolder, Component, childImg)

void SubImgHolder::SetSprite(Image& sprite, const TexturePath& subTex) {
    auto* holder = sprite.object()->get<SubImgHolder>();
    if (subTex) {
        if (!holder) holder = &create(sprite);
        holder->childImg->object()->setActive(true);
        GUIHelper::setSprite(holder->childImg, subTex);
    } else if (holder) {
        holder->Clear();
    }
}

// The image alone is taken over: a copy of a whole button would take its clicks.
SubImgHolder& SubImgHolder::create(Image& sprite) {
    SceneObject* copy = SceneObject::create(sprite.object()->name, sprite.object());
    // As the first child it is drawn before its siblings, so labels and icons on the image stay
    // visible above it.
    copy->toFirst();
    Rect::of(*copy).place("left 0 right 0 top 0 bottom 0");
    auto* image = copy->add<Image>();
    // Colour and material are taken over once, here. A later change to the parent image does not
    // reach the child.
    image->color = sprite.color;
    image->material = sprite.material;
    image->catchesPointer = sprite.catchesPointer;
    auto* holder = sprite.object()->add<SubImgHolder>();
    holder->childImg = image;
    return *holder;
}

} // namespace game
