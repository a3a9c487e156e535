#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "client/ui/buttons/ButtonHandler.h"
#include "core/assets/AssetPath.h"
#include "core/values/Duration.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/layout/GridLayout.h"

namespace game {

enum class GradeType : int32_t;

// Short operations on elements of the interface: texts in the house formats, pictures, buttons. Without the
// element they do nothing.
namespace GUIHelper {

// --- Numbers ---

std::string buildInt(int64_t val, bool withComma = false);
inline std::string buildLong(int64_t val, bool withComma = false) {
    return buildInt(val, withComma);
}
std::string buildCount(int64_t val);                                          // "x1,500"; empty for 0
std::string getStrengthenString(int32_t strengthen);                          // "+7"
std::string getTierString(int32_t tier);                                      // its mark; "0" for 0
std::string buildFloat(float number, int32_t places, bool withComma = false); // with comma without fraction
// 0.125 is "12.5%" with one place. With -1 places a number below 1% has as many as show its first digit.
// Places that would show no fraction are left out.
std::string buildPercent(float rate, int32_t places, bool limit100Percent = false);

void setText(Label* label, std::string txt);
void setInt(Label* label, int64_t val, bool withComma = false);
inline void setLong(Label* label, int64_t val, bool withComma = false) {
    setInt(label, val, withComma);
}
void setCount(Label* label, int64_t val);
void setLevel(Label* label, int32_t lv); // "Lv.12"
void setStrengthen(Label* label, int32_t strengthen);
void setTier(Label* label, int32_t tier);
void setRange(Label* label, int64_t aval, int64_t bval);                       // "10-20"
void setRate(Label* label, int64_t aval, int64_t bval, bool withSpace = true); // "1,500 / 20,000"
// In two colours, such as "ff0000", while there is not enough.
void setRate(Label* label, int64_t aval, int64_t bval, std::string_view notenough1,
             std::string_view notenough2);
void setFloat(Label* label, float number, int32_t places, bool withComma = false);
void setPercent(Label* label, float rate, int32_t places, bool limit100percent = false);
inline void setPercent2(Label* label, float rate, int32_t places) {
    setPercent(label, rate, places);
}
void setPercentWithAutoPlaces(Label* label, float rate); // up to the first digit

// "1D 2H". With disableOnNull the label is hidden when there is none.
void setDuration(Label* label, const Maybe<Duration>& duration, bool disableOnNull = false);
void setDurationDays(Label* label, int32_t days, bool disableOnNull = false);

// The experience within the present level, or "MAX" from maxLevel on, on a curve of LevelTable.
void SetExp(std::string_view type, int32_t maxLevel, GradeType grade, int64_t totalExp, Label* label,
            Slider* gauge);
void SetExp(std::string_view type, GradeType grade, int64_t totalExp, Label* label, Slider* gauge);
void SetCharacterExp(GradeType grade, int64_t totalExp, Label* label, Slider* gauge);

// --- Texts of the game ---

// Fills the places of the text that the label's LabelLocalFormat names.
void setParamToLocalString(Label* label, std::vector<FormatArg> param);
// Of a text by category and key.
void setFormat(Label* label, std::string_view category, std::string_view key, const FormatArg& a0);
template <class... Args>
inline constexpr bool namesText = false;
template <std::convertible_to<std::string_view> Category, std::convertible_to<std::string_view> Key,
          class Arg>
inline constexpr bool namesText<Category, Key, Arg> = true;
template <class... Args>
requires(sizeof...(Args) > 0 && !namesText<Args...>) void setFormat(Label* label, const Args&... args) {
    setParamToLocalString(label, {FormatArg(args)...});
}
void setFormat2(Label* label, std::string_view fmttxt, const FormatArg& a0);

// A tag is what stands from a "<" to the next ">".
bool RemoveTag(std::string& str); // the first one, wherever the same one stands; false when there is none
std::string RemoveTagOfText(std::string str); // all of them
void RemoveTagOfText(Label* label);
void RemoveTagOfInput(TextInput* input);
bool RemoveTagAndCRLF(std::string& str); // with a tag also all line ends

// --- Pictures: false, and the image is empty, when there is none ---

bool setSprite(Image* img, const TexturePath& tex);
// With the second one laid over it, where there is one. An absent pair is none.
bool setSprite(Image* img, const Maybe<std::pair<TexturePath, TexturePath>>& pair);
bool setTexture(Image* img, Texture* tex);
// The file whose name has the variant at its end ("coin_big.png"), else the plain one.
bool setSpriteWithVarient(Image* img, const TexturePath& tex, std::string_view varient);
// The size of its picture, scaled to lie within the holder or, not inscribed, to cover it. The holder is its
// parent where none is given.
void setNativeSizeWithScale(Image* img, bool inscribed, const Rect* holderRt = nullptr);
void setGrayScale(Image* img, bool val);

// --- Colour and size ---

void setAlpha(Graphic* graphic, float alpha);
void setAlphaRecursive(SceneObject* object, float alpha);
inline void setAlphaRecursive(Component* component, float alpha) {
    if (component) setAlphaRecursive(component->object(), alpha);
}
void setColorWithoutAlpha(Graphic* label, const Color& c);
// All that is shown below the component; ends with it.
Running FadeIn(Component* comp, float duration);
Running FadeOut(Component* comp, float duration);

void setSize(Rect* trans, float size_x, float size_y);
// Its parent becomes as large as the text along an axis, 0 for the width, 1 for the height.
void setTextStretchableParent(Label* label, std::string txt, int32_t axis);
void calcColRow(const GridLayout& grid, int32_t childnum, int32_t& col, int32_t& row);
void spanSize(GridLayout* grid, int32_t col, int32_t row); // as large as its cells need
template <class T>
T* getParent(const SceneObject* tr) {
    return tr ? tr->getInParents<T>() : nullptr;
}
void setValue(Slider* slider, float value); // the bar is hidden at 0

// --- Buttons. An empty click sound is none ---

void AddButtonHandler(Button* btn, std::function<void()> action, const std::string& clicksound = "btn");
// These make the object a button.
Button* AddButtonHandler(SceneObject* object, std::function<void()> action,
                         const std::string& clicksound = "btn");
inline Button* AddButtonAndAddListener(SceneObject* object, std::function<void()> action) {
    return AddButtonHandler(object, std::move(action));
}
// For an action that takes the clicked object.
void AddButtonHandler2(Button* btn, std::function<void(SceneObject&)> action,
                       const std::string& clicksound = "btn");
void AddLongButtonAndAddListener(SceneObject* object, std::function<void()> onTab,
                                 std::function<void()> onHold, std::function<void()> onRelease,
                                 const std::string& clicksound = "btn");
void RemoveAllListeners(Button* btn);

// Whether a click is accepted, or what has to be checked before.
void SetInteractable(SceneObject* object, bool val, ToastKey disabletoast = {});
void SetInteractable(SceneObject* object, ButtonHandler::Checkers checkers);
template <std::derived_from<ButtonHandler::IChecker>... Each>
requires(sizeof...(Each) > 0) void SetInteractable(SceneObject* object, Each... each) {
    SetInteractable(object, ButtonHandler::Checkers{std::make_shared<Each>(std::move(each))...});
}
template <class... Args>
void SetInteractable(Component* control, Args&&... args) {
    if (control) SetInteractable(control->object(), std::forward<Args>(args)...);
}
void SetInteractable(Slider* slider, bool val);
void SetInteractable(TextInput* input, bool val);
template <class... Args>
void SetActiveAndInteractable(Button* btn, bool active, Args&&... args) {
    if (!btn) return;
    btn->object()->setActive(active);
    SetInteractable(btn->object(), std::forward<Args>(args)...);
}

} // namespace GUIHelper
} // namespace game
