#include "engine/scene/Figure.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Figure, Component, model, optional(made))

void Figure::onCreate() {
    if (model && !made) made = model->make(object());
}

} // namespace game
