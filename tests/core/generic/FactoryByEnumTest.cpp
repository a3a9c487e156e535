/*
 * Checks a factory that registers classes by asking an instance of each for its key and then makes
 * a new object per call.
 */
#include "core/generic/FactoryByEnum.h"

#include <gtest/gtest.h>

#include <string>

namespace game {
namespace {

int made = 0;

struct Message {
    Message() { ++made; }
    virtual ~Message() = default;
    virtual std::string type() const = 0;
};
struct Greeting : Message {
    std::string type() const override { return "Greeting"; }
};
struct Farewell : Message {
    std::string type() const override { return "Farewell"; }
};
// Inherits type() and so claims the key "Greeting" a second time, which registerAll refuses.
struct Imitation : Greeting {};

TEST(FactoryByEnum, MakesTheClassThatNamesTheKey) {
    using Factory = FactoryByEnum<std::string, Message>;
    const auto typeOfMessage = [](const Message& message) { return message.type(); };
    Factory::registerAll<Greeting, Farewell>(typeOfMessage);
    EXPECT_EQ(made, 2);

    const auto message = Factory::create("Farewell");
    EXPECT_TRUE(dynamic_cast<Farewell*>(message.get()));
    // Both objects are alive while compared, so differing pointers prove that create does not
    // share one.
    EXPECT_NE(Factory::create("Farewell"), message);
    EXPECT_EQ(Factory::create("farewell"), nullptr);

    EXPECT_THROW(Factory::registerAll<Imitation>(typeOfMessage), ArgumentException);
    EXPECT_FALSE(dynamic_cast<Imitation*>(Factory::create("Greeting").get()));
}

} // namespace
} // namespace game
