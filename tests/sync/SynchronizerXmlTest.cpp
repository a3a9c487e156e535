/*
 * Shows how a visit becomes the attributes of one XML element. A helper makes the element, lets a
 * function sync its fields and returns the printed result for comparison. Plain values, lists of
 * them and some small value types turn into text under their key, defaults included, while
 * dictionaries, byte arrays and objects are passed over.
 */
#include "sync/SynchronizerXml.h"

#include <gtest/gtest.h>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"
#include "core/text/TextUtil.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "sync/XmlElement.h"

namespace game {
namespace {

GAME_ENUM(Metal, None, Iron, Gold)

std::string xmlOf(const std::function<void(ISynchronizer&)>& visit) {
    XmlElement element("Row");
    SynchronizerXml s(element);
    visit(s);
    // Single quotes keep the expected strings readable. A double quote inside a value is already
    // escaped as &#34; by then, so only the quotes around attributes are replaced.
    return replaceAll(element.ToString(), "\"", "'");
}

TEST(SynchronizerXml, ShowsEachFieldUnderItsKeyAndSkipsNoDefault) {
    const std::string xml = xmlOf([](ISynchronizer& s) {
        int32_t zero = 0;
        int8_t small = -5;
        bool yes = true;
        float half = 0.5f;
        Text absent, text = "a \"b\" & <c>\n";
        // A value without a name, here 7, is shown as its number.
        Metal metal = Metal::Gold, unnamed = Metal{7};
        List<Metal> metals = {Metal::Iron, Metal::None};
        List<int32_t> numbers = {1, -2}, none;
        // The empty race in the middle leaves two semicolons side by side, so the number of
        // elements stays visible.
        List<RaceType> races = {RaceType("Elf"), RaceType(), RaceType("Orc")};
        ResourcePath path("chr/a.prefab");
        // Vector3 and Vec3 print the same numbers differently: (1.0, 2.5, -3.0) against
        // (1,2.5,-3).
        Vector3 pos = {1, 2.5f, -3};
        Maybe<Vec3> scale = Vec3{1, 2.5f, -3};
        GridPos cell = {3, 4};
        // The time is printed as it stands, followed by the offset: -90 minutes become -01:30.
        DateTimeOffset date = {DateTimeOffset::ticksOf(2024, 2, 29, 13, 5, 9), -90};
        // The version check leaves no attribute behind.
        s.checkVersion(1);
        s.sync("zero", zero);
        s.sync("small", small);
        s.sync("yes", yes);
        s.sync("half", half);
        s.sync("absent", absent);
        s.sync("text", text);
        s.syncenum("metal", metal);
        s.syncenum("unnamed", unnamed);
        s.syncenum("metals", metals);
        s.sync("numbers", numbers);
        s.sync("none", none);
        s.sync("races", races);
        s.sync("path", path);
        s.sync("pos", pos);
        s.sync("scale", scale);
        s.sync("cell", cell);
        s.sync("date", date);
    });
    EXPECT_EQ(xml,
              "<Row zero='0' small='-5' yes='True' half='0.5' absent=''"
              " text='a &#34;b&#34; &#38; &#60;c&#62;&#10;' metal='Gold' unnamed='7' metals='Iron;None'"
              " numbers='1;-2' none='' races='Elf;;Orc' path='chr/a.prefab' pos='(1.0, 2.5, -3.0)'"
              " scale='(1,2.5,-3)' cell='3,4' date='2024-02-29 13:05:09 -01:30' />");
}

TEST(SynchronizerXml, LeavesOutObjectsDictionariesAndBytesAndKeepsTheLaterOfTwoValues) {
    const std::string xml = xmlOf([](ISynchronizer& s) {
        Maybe<Dictionary<int32_t, int32_t>> map = Dictionary<int32_t, int32_t>{{1, 2}};
        List<uint8_t> bytes = {1};
        // A bare Vec3 goes the way of objects and is left out, whereas the same type inside a
        // Maybe is printed as a value.
        Vec3 object;
        int32_t first = 1, second = 2;
        s.sync("map", map);
        s.syncbytes("bytes", bytes);
        s.sync("object", object);
        s.sync("twice", first);
        // A repeated key replaces the earlier value, since an element cannot have the same
        // attribute twice.
        s.sync("twice", second);
    });
    EXPECT_EQ(xml, "<Row twice='2' />");
    EXPECT_THROW(xmlOf([](ISynchronizer& s) {
                     bool v = true;
                     // A key becomes an attribute name, so one with a space in it is refused.
                     s.sync("a b", v);
                 }),
                 ArgumentException);
}

} // namespace
} // namespace game
