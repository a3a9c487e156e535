/*
 * Checks the log base through a small subclass that writes what it gets, with the type of the
 * chosen overload, into a text.
 */
#include "core/log/CSLogBase.h"

#include <gtest/gtest.h>

#include "core/text/Format.h"

namespace game {
namespace {

class TextLog : public CSLogBase {
public:
    std::string text;

    std::string GetLogType() const override { return "text"; }
    void Clear() override { text.clear(); }
    void Dispose() override {}
    using CSLogBase::AddData;
    void AddData(std::string_view key, int32_t value) override { add("int", key, value); }
    void AddData(std::string_view key, std::string_view value) override { add("text", key, value); }
    void AddData(std::string_view key, bool value) override { add("bool", key, value); }
    void AddData(std::string_view key, uint64_t value) override { add("uint64", key, value); }
    void AddData(std::string_view key, float value) override { add("float", key, value); }
    void AddData(std::string_view key, float value, int32_t) override { add("digits", key, value); }
    void AddData(std::string_view key, double value) override { add("double", key, value); }

private:
    void add(const char* type, std::string_view key, const FormatArg& value) {
        text += format("{0} {1}={2};", type, key, value.text(""));
    }
};

TEST(CSLogBase, TakesLiteralsAsTextsAndIsClearedByItsPool) {
    TextLog log;
    log.AddData("name", "sword");
    log.AddData("bound", true);
    EXPECT_EQ(log.text, "text name=sword;bool bound=True;");
    // Setting the flag also calls Clear, which empties the text.
    log.SetFlushed(true);
    EXPECT_TRUE(log.GetFlushed());
    EXPECT_EQ(log.text, "");
}

} // namespace
} // namespace game
