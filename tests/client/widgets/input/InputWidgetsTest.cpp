/*
 * Types into two input widgets the way a player would. The first keeps a text field to three
 * lines, both while keys are pressed and when code sets a longer text. The second asks for a pet's
 * name and reports it through one of two callbacks, for confirming or cancelling.
 */
#include <gtest/gtest.h>

#include "client/widgets/input/InputBoxWidget.h"
#include "client/widgets/input/InputFieldLineControl.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(InputFieldLineControl, KeepsToItsLines) {
    TestClient client;
    auto* const field = Templates::make<TextInput>("Ui/TextField", client.canvas());
    field->multiLine = true;
    field->object()->add<InputFieldLineControl>();
    const auto type = [&](const std::string& text) {
        Input::type(text);
        client.frames(1);
    };
    const auto enter = [&] {
        pressKey(Key::enter);
        client.frames(1);
    };
    field->edit();
    client.frames(1);
    type("one");
    enter();
    type("two");
    enter();
    type("three");
    // Three lines are there already, so this Enter adds no fourth.
    enter();
    EXPECT_EQ(field->text(), "one\ntwo\nthree");
    // The caret stands inside "one". A refused Enter must neither drop the letters behind it nor
    // move the caret.
    field->setCaret(2);
    enter();
    EXPECT_EQ(field->text(), "one\ntwo\nthree") << "not a letter is lost";
    EXPECT_EQ(field->caret(), 2);

    field->setText("1\n2\n3\n4\n5");
    // Text set by code is cut when the field loses the selection, and the first three of five
    // lines remain.
    Pointer::select(nullptr);
    client.frames(1);
    EXPECT_EQ(field->text(), "1\n2\n3");
}

TEST(InputBoxWidget, AsksForTheNameOfAPet) {
    SampleData data;
    TestClient client;
    auto* const box = Templates::make<InputBoxWidget>("Ui/Widgets/InputBoxWidget", client.canvas());
    std::string told;
    const auto ask = [&] {
        PetSchema pet;
        pet.type = "wolf";
        box->Show(
            pet, [&](const std::string& name) { told = name; }, [&] { told = "cancelled"; });
        client.frames(1);
    };
    ask();
    client.click(box->Btn_Confirm);
    EXPECT_TRUE(box->object()->activeSelf()) << "without a name";
    // Tags are taken out of the name, so message() and the callback both give plain "Grey".
    box->input->setText("<b>Grey</b>");
    EXPECT_EQ(box->message(), "Grey");
    client.click(box->Btn_Confirm);
    EXPECT_EQ(told, "Grey");
    EXPECT_FALSE(box->object()->activeSelf());
    ask();
    EXPECT_EQ(box->message(), "");
    client.click(box->Btn_Close);
    EXPECT_EQ(told, "cancelled");
}

} // namespace
} // namespace game
