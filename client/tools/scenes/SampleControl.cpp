/*
 * Flies a viewpoint over maps and offers a small panel to jump to a field. Each frame handles
 * dragging, then turning, then the keys, then the wheel. Dragging and zooming follow directions
 * that are stored, not read from the object each time, so lookAhead has to run after a turn or a
 * return to the start.
 */
#include "client/tools/scenes/SampleControl.h"

#include "client/field/loading/SceneLoader.h"
#include "core/generic/EnumUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/device/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Authored.h"
#include "engine/ui/TextInput.h"

namespace game {

AUTHORED(SampleControl, Component, zoomRate, moveRate)

void SampleControl::onCreate() {
    orgStartPos = object()->localPosition();
    orgRotate = object()->rotation();
    lookAhead();
    object()->keepAcrossScenes();
}

void SampleControl::lookAhead() {
    const auto onGround = [](const Vector3& direction) {
        return Vector3::Normalize({direction.x, 0, direction.z});
    };
    frontVec = onGround(object()->forward());
    rightVec = onGround(object()->rotation() * Vector3::right);
    zoomVec = Vector3::Normalize(object()->forward());
}

void SampleControl::onFrame() {
    move();
    turn();
    if (!TextInput::focused()) keys(); // else the keys write a text
    zoom();
}

// --- The mouse ---

// Gives how far the mouse was dragged since the last frame.
static Vector2 drag(Key button, bool& dragging, Vector2& from) {
    // The caller keeps the state, so the two buttons can be dragged independently. A button that
    // is held without its press having been seen here gives no way.
    const Vector2 mouse = Input::pointer();
    if (Input::wentDown(button)) {
        dragging = true;
        from = mouse;
    }
    if (!dragging || !Input::isHeld(button)) return {};
    const Vector2 way = mouse - from;
    // The start moves along, so each frame gives only its own part: a mouse at 100, 130 and 135
    // gives 30 and then 5.
    from = mouse;
    return way;
}

void SampleControl::move() {
    const Vector2 way = drag(Key::pointer, moveClick, prevMouseMovePos);
    // The object goes against the drag, so the ground seems to follow the mouse: at a rate of 0.1,
    // 50 pixels to the right move it 5 to the left.
    object()->setLocalPosition(object()->localPosition() - frontVec * (way.y * moveRate) -
                               rightVec * (way.x * moveRate));
    if (!Input::cameUp(Key::pointer)) return;
    moveClick = false;
    prevMouseMovePos = {};
}

void SampleControl::turn() {
    constexpr float degrees = 0.2f; // for each pixel
    const Vector2 way = drag(Key::rightButton, rotateClick, prevMouseRotatePos);
    if (way.x != 0 || way.y != 0) {
        // The sideways turn stands on the left and goes about the world's upright axis, the tilt
        // on the right about the object's own. The other way round, the horizon would lean. 50
        // pixels make 10 degrees.
        object()->setRotation(Quaternion::AngleAxis(way.x * degrees, Vector3::up) * object()->rotation() *
                              Quaternion::AngleAxis(way.y * degrees, {-1, 0, 0}));
    }
    if (!Input::cameUp(Key::rightButton)) return;
    rotateClick = false;
    prevMouseRotatePos = {};
    // Taken only on release, so a drag during the turn still follows the earlier directions.
    lookAhead();
}

void SampleControl::zoom() {
    constexpr float nearest = 2, farthest = -10;
    const float wheel = Input::wheel();
    // Each limit blocks only the direction that leads past it, so the way back stays open.
    if (!(wheel > 0 && zoomValue < nearest) && !(wheel < 0 && zoomValue > farthest)) return;
    object()->setLocalPosition(object()->localPosition() + zoomVec * (wheel > 0 ? zoomRate : -zoomRate));
    zoomValue += wheel;
}

// --- Keys ---

void SampleControl::keys() {
    if (Input::wentDown(Key::c)) goBack();
    if (Input::wentDown(Key::keypadPlus)) {
        moveRate = std::min(moveRate + 0.1f, 1.0f);
    } else if (Input::wentDown(Key::keypadMinus)) {
        moveRate = std::max(moveRate - 0.1f, 0.1f);
    }
    for (int32_t digit = 0; digit < 10; ++digit) {
        // Relies on the digit keys having consecutive values. One digit counts in a frame, the
        // lowest.
        if (!Input::wentDown(Key{static_cast<uint8_t>(static_cast<int32_t>(Key::digit0) + digit)})) continue;
        numberDown(digit);
        break;
    }
    if (Input::wentDown(Key::r)) loadScene();
}

void SampleControl::goBack() {
    // Ends a drag under way: a button still held moves nothing until it is pressed again.
    moveClick = rotateClick = false;
    object()->setLocalPosition(orgStartPos);
    object()->setRotation(orgRotate);
    // The zoom limits count from the start position, so the count has to go back with it.
    zoomValue = 0;
    lookAhead();
}

void SampleControl::numberDown(int32_t numValue) {
    // A number has two digits at most: 1 and 2 make 12, and a 3 after that begins anew with 3.
    nextSceneIndex = nextSceneIndex < 10 ? nextSceneIndex * 10 + numValue : numValue;
}

// Scenes have the numbers of their kinds, as far as they are there.
void SampleControl::loadScene() const {
    std::vector<std::string> scenes;
    for (const SceneType each : EnumUtil<SceneType>::GetValues()) {
        if (Scenes::has(toText(each))) scenes.push_back(toText(each));
    }
    // The number is a place in the list of present scenes, so a missing one moves those after it
    // up. Past the end nothing is loaded.
    if (nextSceneIndex < std::ssize(scenes)) Scenes::load(scenes[static_cast<std::size_t>(nextSceneIndex)]);
}

// --- The panel ---

Screen::Area SampleControl::RectPercent(float fLeft, float fTop, float fRight, float fButtom) {
    const auto width = static_cast<float>(Screen::width()), height = static_cast<float>(Screen::height());
    // The last two fractions are edges, not sizes: on a width of 1000, from 0.3 to 0.8 gives 300
    // and a width of 500.
    return {width * fLeft, height * fTop, width * (fRight - fLeft), height * (fButtom - fTop)};
}

void SampleControl::onPanel(QuickPanel& panel) {
    const Screen::Area area = RectPercent(0, 0, 0.3f, 1);
    panel.scroll("control", {area.width, area.height}, scrolled_, [&] {
        panel.label("Control : Mouse");
        panel.label("OrgPos : 'C' Key");
        panel.label("MoveRate : '+'/'-' Key");
        panel.label(format("Move Rate = {0}", moveRate));
        panel.row([&] {
            panel.field("fieldId", fieldId);
            if (panel.button("Go")) gotoField(fieldId);
        });
    });
}

void SampleControl::gotoField(const std::string& id) {
    const FieldData* const field = Data::FieldTable()->Get(id);
    if (!field) return;
    const Vector3 centre = field->centerPos->ToVector3();
    object()->setPosition(centre + Vector3(0, 10, 0));
    object()->lookAt(centre);
    SceneLoader::LoadBattle(id);
}

} // namespace game
