/*
 * Pins down the binary record format and how its reader and writer behave. One sync method serves
 * both directions: a record visits the synchronizer field by field, and the order of those calls
 * is the format, since names leave no trace in the bytes. Records go out and come back through
 * small helpers, while other cases hand the reader handmade, shortened or damaged bytes, which
 * must end in a value or an exception. Limits on counts, memory and nesting are tried close to
 * their edges.
 */
#include "sync/SynchronizerMem.h"

#include <gtest/gtest.h>

#include <random>
#include <thread>

#include "core/assets/AssetPath.h"
#include "core/generic/Enum.h"
#include "core/ids/GridPos.h"
#include "core/math/Vector3.h"
#include "core/time/DateTimeOffset.h"
#include "core/values/RaceType.h"
#include "core/values/Tuple2.h"
#include "core/values/Vec3.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

GAME_ENUM(Color, None, Red, Blue = 500)

struct Point {
    int32_t x = 0;
    bool operator==(const Point&) const = default;
    void sync(ISynchronizer& s) { s.sync("x", x); }
};

// An object that decides itself whether it counts as null: Slot() has item 0 and does, Slot(1)
// does not.
struct Slot : ISyncObjectNullObject {
    explicit Slot(int32_t item = 0) : item(item) {}
    int32_t item;
    bool isNull() const override { return item == 0; }
    void sync(ISynchronizer& s) override { s.sync("item", item); }
};

// Holds itself, as deeply as its bytes say.
struct Tree : ISyncObjectNullable {
    int32_t value = 0;
    std::shared_ptr<Tree> next;
    List<std::shared_ptr<Tree>> children;

    // The fields next and children lead back into this method, so the call depth follows the data
    // and the synchronizer has to bound it.
    void sync(ISynchronizer& s) override {
        s.sync("value", value);
        s.sync("next", next);
        s.sync("children", children);
    }
};

// One field of every kind.
struct Everything : ISyncObjectNullable {
    bool flag = false;
    int8_t i8 = 0;
    uint8_t u8 = 0;
    uint16_t u16 = 0;
    int32_t i32 = 0;
    uint32_t u32 = 0;
    int64_t i64 = 0;
    uint64_t u64 = 0;
    float f32 = 0;
    double f64 = 0;
    uint64_t teamId = 0, sameTeamId = 0;
    Text text;
    std::string plainText;
    TexturePath texture;
    ResourcePath resource;
    RaceType race;
    Tuple2 pair;
    GridPos cell;
    Vector3 pos;
    Maybe<Vec3> scale;
    DateTimeOffset date;
    Color color = Color::None;
    List<bool> flags;
    List<uint8_t> u8s, bytes;
    List<int32_t> i32s;
    std::vector<int32_t> plainInts;
    List<int64_t> i64s;
    List<uint64_t> u64s;
    List<float> f32s;
    List<std::string> texts;
    List<RaceType> races;
    List<Vector3> positions;
    List<Vec3> scales;
    List<Color> colors;
    Maybe<HashSet<int32_t>> set;
    Maybe<Dictionary<int32_t, int32_t>> ints;
    Maybe<Dictionary<int32_t, uint32_t>> uints;
    Maybe<Dictionary<int32_t, uint8_t>> levels;
    Maybe<Dictionary<uint8_t, uint8_t>> skills;
    Maybe<Dictionary<uint64_t, int32_t>> byId;
    Point inPlace, member;
    List<Point> inPlaces, members;
    Maybe<Point> maybe;
    std::shared_ptr<Tree> shared;
    std::unique_ptr<Tree> unique;
    List<std::shared_ptr<Tree>> trees;
    Maybe<Dictionary<int32_t, std::shared_ptr<Tree>>> treesById;
    Maybe<Dictionary<std::string, Point>> pointsByName;
    List<Slot> slots;

    // The order of these calls is the layout of the bytes, so moving, adding or removing one
    // changes the format. The version comes first, so that a mismatch throws before any field has
    // been read.
    void sync(ISynchronizer& s) override {
        s.checkVersion(7);
        s.sync("flag", flag);
        s.sync("i8", i8);
        s.sync("u8", u8);
        s.sync("u16", u16);
        s.sync("i32", i32);
        s.sync("u32", u32);
        s.sync("i64", i64);
        s.sync("u64", u64);
        s.sync("f32", f32);
        s.sync("f64", f64);
        s.syncteamid("teamId", teamId);
        // An id is compared with the one synced before it. With both set to 77, this call covers
        // the short form for a repeated id.
        s.syncteamid("sameTeamId", sameTeamId);
        s.sync("text", text);
        s.sync("plainText", plainText);
        s.sync("texture", texture);
        s.sync("resource", resource);
        s.sync("race", race);
        s.sync("pair", pair);
        s.sync("cell", cell);
        s.sync("pos", pos);
        s.sync("scale", scale);
        s.sync("date", date);
        s.syncenum("color", color);
        s.sync("flags", flags);
        s.sync("u8s", u8s);
        s.syncbytes("bytes", bytes);
        s.sync("i32s", i32s);
        s.sync("plainInts", plainInts);
        s.sync("i64s", i64s);
        s.sync("u64s", u64s);
        s.sync("f32s", f32s);
        s.sync("texts", texts);
        s.sync("races", races);
        s.sync("positions", positions);
        s.sync("scales", scales);
        s.syncenum("colors", colors);
        s.sync("set", set);
        s.sync("ints", ints);
        s.sync("uints", uints);
        s.sync("levels", levels);
        s.sync("skills", skills);
        s.sync("byId", byId);
        s.syncstr("inPlace", inPlace);
        s.sync("member", member);
        s.syncstr("inPlaces", inPlaces);
        s.sync("members", members);
        s.sync("maybe", maybe);
        s.sync("shared", shared);
        s.sync("unique", unique);
        s.sync("trees", trees);
        s.sync("treesById", treesById);
        s.sync("pointsByName", pointsByName);
        s.sync("slots", slots, 3);
    }
};

std::shared_ptr<Tree> tree(int32_t value) {
    auto tree = std::make_shared<Tree>();
    tree->value = value;
    return tree;
}

// Many values sit beyond a size step: 200 does not fit a signed byte, 60000 no signed 16-bit
// number and 4,000,000,000 no signed 32-bit number, while -70000 needs four bytes where 300 needs
// two.
Everything filled() {
    Everything e;
    e.flag = true;
    e.i8 = -8;
    e.u8 = 200;
    e.u16 = 60000;
    e.i32 = -70000;
    e.u32 = 4'000'000'000;
    e.i64 = -5'000'000'000;
    e.u64 = 1ULL << 63;
    e.f32 = -0.1f;
    e.f64 = 1e300;
    e.teamId = e.sameTeamId = 77;
    e.text = "h\xC3\xA9llo";
    e.plainText = "plain";
    e.texture = TexturePath("ui/icon.png");
    e.resource = ResourcePath("chr/a.prefab");
    e.race = RaceType("Warrior");
    e.pair = {1, -2};
    e.cell = {300, 70000};
    e.pos = {1.5f, 0, -2};
    e.scale = Vec3{1, 2, 3};
    e.date = {638'000'000'000'000'000, 540};
    e.color = Color::Blue;
    e.flags = {true, false, true};
    e.u8s = {1, 2};
    e.bytes = {0xAA};
    e.i32s = {1, 300, -70000};
    e.plainInts = {5};
    e.i64s = {-1};
    e.u64s = {UINT64_MAX};
    e.f32s = {0, 2.5f};
    e.texts = {"", "b"};
    e.races = {RaceType("Elf"), RaceType()};
    e.positions = {Vector3{}, Vector3{0, 1, 0}};
    e.scales = {Vec3{4, 5, 6}};
    // The value 9 has no name in Color and must come back as the same number all the same.
    e.colors = {Color::Red, Color{9}};
    e.set = HashSet<int32_t>{3, 1, 2};
    e.ints = Dictionary<int32_t, int32_t>{{2, -1}, {1, 5}};
    e.uints = Dictionary<int32_t, uint32_t>{{1, 5}};
    e.levels = Dictionary<int32_t, uint8_t>{{1, 5}};
    e.skills = Dictionary<uint8_t, uint8_t>{{1, 5}};
    e.byId = Dictionary<uint64_t, int32_t>{{1, 5}};
    e.inPlace = e.member = {4};
    e.inPlaces = {Point{1}, Point{2}};
    e.members = {Point{3}};
    e.maybe = Point{5};
    e.shared = tree(1);
    e.shared->next = tree(2);
    e.unique = std::make_unique<Tree>();
    // The null in the middle has to keep its place, or the elements behind it would shift.
    e.trees = {tree(3), nullptr, tree(4)};
    e.treesById = Dictionary<int32_t, std::shared_ptr<Tree>>{{9, tree(5)}, {8, nullptr}};
    e.pointsByName = Dictionary<std::string, Point>{{"a", {6}}};
    e.slots = {Slot(1), Slot()};
    return e;
}

TEST(SynchronizerMem, WritesTheKnownBytes) {
    Text abc = "abc", absentText, d = "d";
    List<int32_t> numbers = {1, 300}, absentList, emptyList;
    // Calling edit makes the list present without giving it an element. Absent and empty are
    // different values, written as 00 and 01.
    emptyList.edit();
    List<uint8_t> bytes = {0xAA, 0xBB};
    // A list of bool has its count in two bytes and then one bit for each element, lowest first:
    // 03 00, then binary 101 as 05.
    List<bool> bits = {true, false, true};
    // A vector starts with a bit that is set when all of it is zero. The component 5e-6 is small
    // enough to be treated as zero, so it is lost in writing. In the vector to the right only 1.5
    // costs bytes, the four of its float.
    Vector3 zero, right = {1.5f, 0, 0}, tiny = {5e-6f, 0, 0};
    // An id starts with a bit that tells whether it differs from the id before. Two fives give 05
    // 05, with the value written once; 5 and 6 give 2D 05 06.
    uint64_t five = 5, six = 6;
    // Negative numbers use the short forms too: -1 is the single byte FF.
    int32_t seven = 7, minusOne = -1;
    GridPos cell = {3, -2};
    ResourcePath path("a/b");
    bool yes = true;
    // Bits fill a byte from the lowest up. That byte stands before the data it describes, and
    // later bits join it while it has room. A number has a two-bit tag: 0 for zero, 2 for one
    // byte, 1 for two bytes. For the list of 1 and 300 the bits are 1 for present, 2 for the
    // count, 2 for the element 1 and 1 for 300, so 1 + 2*2 + 2*8 + 1*32 = 53, or 0x35.
    const struct {
        std::function<void(ISynchronizer&)> visit;
        const char* bytes;
    } cases[] = {
        {[&](ISynchronizer& s) { s.sync("", abc); }, "01 03 61 62 63"},
        {[&](ISynchronizer& s) { s.sync("", absentText); }, "00"},
        {[&](ISynchronizer& s) { s.sync("", absentList); }, "00"},
        {[&](ISynchronizer& s) { s.sync("", emptyList); }, "01"},
        {[&](ISynchronizer& s) { s.sync("", numbers); }, "35 02 01 2C 01"},
        {[&](ISynchronizer& s) { s.sync("", zero); }, "01"},
        {[&](ISynchronizer& s) { s.sync("", tiny); }, "01"},
        {[&](ISynchronizer& s) { s.sync("", right); }, "02 00 00 C0 3F"},
        {[&](ISynchronizer& s) { s.syncteamid("", five), s.syncteamid("", five); }, "05 05"},
        {[&](ISynchronizer& s) { s.syncteamid("", five), s.syncteamid("", six); }, "2D 05 06"},
        {[&](ISynchronizer& s) { s.sync("", d), s.sync("", seven), s.sync("", minusOne); }, "15 01 64 07 FF"},
        {[&](ISynchronizer& s) { s.sync("", bits); }, "03 00 05"},
        {[&](ISynchronizer& s) { s.syncbytes("", bytes); }, "05 02 AA BB"},
        {[&](ISynchronizer& s) { s.sync("", cell); }, "0A 03 FE"},
        {[&](ISynchronizer& s) { s.sync("", path); }, "03 61 2F 62"},
        {[&](ISynchronizer& s) {
             // Seven flags still share one byte, whose top bit stays 0.
             for (int i = 0; i < 7; ++i) s.sync("", yes);
         },
         "7F"},
    };
    for (const auto& [visit, expected] : cases) EXPECT_EQ(bytesOf(Visit{visit}), expected);
}

TEST(SynchronizerMem, EveryKindOfFieldComesBack) {
    const Everything e = filled();
    const auto copy = roundTrip(e);
    EXPECT_EQ(copy->i8, -8);
    EXPECT_EQ(copy->u64, 1ULL << 63);
    EXPECT_EQ(copy->f64, 1e300);
    EXPECT_EQ(copy->sameTeamId, 77u);
    EXPECT_EQ(copy->text, e.text);
    EXPECT_EQ(copy->race, e.race);
    EXPECT_EQ(copy->date, e.date);
    // The offset of 540 minutes is not carried over, yet the two dates compare equal.
    EXPECT_EQ(copy->date.offsetMinutes, 0);
    EXPECT_EQ(copy->colors, e.colors);
    EXPECT_EQ(copy->texts, e.texts);
    EXPECT_EQ(copy->ints, e.ints);
    EXPECT_EQ(copy->inPlaces, e.inPlaces);
    EXPECT_EQ(copy->maybe.get(), Point{5});
    EXPECT_EQ(copy->shared->next->value, 2);
    EXPECT_EQ(copy->trees[1], nullptr);
    EXPECT_EQ(copy->trees[2]->value, 4);
    // The key 8 must exist with a null value, which is not the same as a missing key.
    EXPECT_EQ(copy->treesById->find(8)[0], nullptr);

    const auto empty = roundTrip(Everything());
    EXPECT_TRUE(empty->text.absent());
    EXPECT_TRUE(empty->trees.absent());
    EXPECT_EQ(empty->shared, nullptr);
}

TEST(SynchronizerMem, ReadingReplacesListsAndKeepsAbsentObjectsAndBytes) {
    Everything dest = filled();
    // The source has only defaults and the destination is filled, so whatever is left afterwards
    // is what reading does not touch. Numbers, texts and lists are overwritten, but an absent
    // object or byte array leaves the old content in place. Whoever reads into a used record has
    // to expect such leftovers.
    SynchronizerMem::Copy(Everything(), dest);
    EXPECT_EQ(dest.i32, 0);
    EXPECT_TRUE(dest.text.absent());
    EXPECT_TRUE(dest.trees.absent());
    EXPECT_TRUE(dest.scale.absent());
    EXPECT_EQ(dest.shared->value, 1);
    EXPECT_EQ(dest.bytes, (std::vector<uint8_t>{0xAA}));
}

TEST(SynchronizerMem, ClonesLoadsAndJoinsRecords) {
    const std::shared_ptr<Tree> source = tree(1);
    source->children = {tree(2)};
    const auto clone = SynchronizerMem::Clone(source);
    // Changing the source after cloning shows that the clone has children of its own.
    source->children[0]->value = 3;
    EXPECT_EQ(clone->children[0]->value, 2);
    EXPECT_EQ(SynchronizerMem::Clone(std::shared_ptr<Tree>()), nullptr);
    // This works because Slot and Point both sync a single int32_t; that the fields are named item
    // and x plays no part.
    EXPECT_EQ(SynchronizerMem::CloneTo<Point>(Slot(5))->x, 5);

    std::shared_ptr<Tree> field = tree(6);
    // Load expects a presence bit before the object. Syncing a pointer field writes that bit, and
    // a null pointer therefore loads as null.
    const Visit nested{[&](ISynchronizer& s) { s.sync("tree", field); }};
    EXPECT_EQ(SynchronizerMem::Load<Tree>(SynchronizerMem::Save(nested))->value, 6);
    field = nullptr;
    EXPECT_EQ(SynchronizerMem::Load<Tree>(SynchronizerMem::Save(nested)), nullptr);

    std::vector<std::vector<uint8_t>> pieces;
    // Each byte becomes a piece of its own, so the parser has to cross a border between pieces at
    // every step. Save of an object writes just its fields, without the presence bit that Load
    // wants.
    for (const uint8_t byte : SynchronizerMem::Save(*source)) pieces.push_back({byte});
    EXPECT_EQ(SynchronizerMem::ParseFromBufs<Tree>(pieces)->children[0]->value, 3);
}

// Writes a single value and reads it into a fresh one. Either half may throw, and the tests of
// limits rely on that passing through.
template <class T>
T copied(T value) {
    const std::vector<uint8_t> bytes =
        SynchronizerMem::Save(Visit{[&](ISynchronizer& s) { s.sync("", value); }});
    SynchronizerMem s(bytes);
    T copy;
    s.sync("", copy);
    return copy;
}

// Builds the start of a container by hand, a presence bit and a count, because a real container
// cannot have a count of -1.
template <class T>
void expectInvalidCount(int32_t count) {
    std::vector<uint8_t> bytes;
    BitComposedBinaryWriter writer(bytes);
    writer.Write(true);
    writer.Write(count);
    writer.Close();
    SynchronizerMem s(bytes);
    T value;
    EXPECT_THROW(s.sync("", value), FormatException) << typeid(T).name() << " of " << count;
}

TEST(SynchronizerMem, ContainersTakeUpTo30000Elements) {
    // These are the nearest counts outside the range from 0 to 30000.
    for (const int32_t count : {-1, 30001}) {
        expectInvalidCount<List<uint8_t>>(count);
        expectInvalidCount<List<int32_t>>(count);
        expectInvalidCount<List<std::shared_ptr<Point>>>(count);
        expectInvalidCount<Maybe<HashSet<int32_t>>>(count);
        expectInvalidCount<Maybe<Dictionary<uint64_t, int32_t>>>(count);
        expectInvalidCount<Maybe<Dictionary<int32_t, Point>>>(count);
    }
    EXPECT_EQ(copied(List<int32_t>(std::vector<int32_t>(30000, 7))).size(), 30000u);

    // The one container without that limit.
    Maybe<Dictionary<int32_t, uint8_t>> levels;
    for (int32_t i = 0; i < 40000; ++i) levels.edit().add(i, 1);
    EXPECT_EQ(copied(levels), levels);
    // There is no upper limit of 30000 for this type, but a negative count is still refused.
    expectInvalidCount<Maybe<Dictionary<int32_t, uint8_t>>>(-1);
}

// A bit can stand for an object, so lists within lists would fill any memory.
TEST(SynchronizerMem, TakesNoMoreMemoryThanTheInputExplains) {
    // One object takes 800 bytes in memory, while its sync adds nothing to the input.
    struct Wide {
        std::array<int64_t, 100> unused{};
        void sync(ISynchronizer&) {}
    };
    // The source repeats one pointer, so it stays small. Reading 100 objects means 80,000 bytes,
    // which is still accepted.
    EXPECT_EQ(copied(List<std::shared_ptr<Wide>>(std::vector(100, std::make_shared<Wide>()))).size(), 100u);
    // The count of 20,000 is within the limit for containers, but the objects would need
    // 16,000,000 bytes while their presence bits fill only about 2,500.
    EXPECT_THROW(copied(List<std::shared_ptr<Wide>>(std::vector(20'000, std::make_shared<Wide>()))),
                 FormatException);
    EXPECT_THROW(copied(List<Wide>(std::vector<Wide>(20'000))), FormatException);
}

TEST(SynchronizerMem, RefusesToWriteMoreThanACountHolds) {
    // The count is a signed 16-bit number, so 32767 is the largest that fits; one more element
    // would turn it negative.
    List<bool> flags = std::vector<bool>(32767);
    EXPECT_EQ(copied(flags), flags);
    flags.edit().push_back(true);
    EXPECT_THROW(copied(flags), FormatException);

    Maybe<Dictionary<uint8_t, uint8_t>> levels;
    // Here the count is a single byte. The keys 0 to 254 make 255 entries and pass; the key 255
    // makes 256, which one byte cannot hold.
    for (int i = 0; i < 255; ++i) levels.edit().add(i, 1);
    EXPECT_EQ(copied(levels), levels);
    levels.edit().add(255, 1);
    EXPECT_THROW(copied(levels), FormatException);
}

TEST(SynchronizerMem, RefusesMalformedInput) {
    const struct {
        std::vector<uint8_t> bytes;
        std::function<void(ISynchronizer&)> read;
    } cases[] = {
        {{0x05, 0x02, 0xAA},
         [](ISynchronizer& s) {
             // The byte 05 says present with a count of one byte. That count is 2, but only one
             // more byte follows.
             List<uint8_t> v;
             s.sync("", v);
         }},
        {{0x05, 0xFF},
         [](ISynchronizer& s) {
             // The count byte FF is signed, so it means -1.
             List<uint8_t> v;
             s.syncbytes("", v);
         }},
        {{0xFF, 0xFF},
         [](ISynchronizer& s) {
             // Both bytes belong to the count of a bool list, again -1.
             List<bool> v;
             s.sync("", v);
         }},
        {{0x02, 0xFF},
         [](ISynchronizer& s) {
             DateTimeOffset v;
             s.sync("", v);
         }},
        // The key 1 twice, and a text key that is absent.
        {{0x55, 0x02, 0x01, 0x01, 0x01, 0x01, 0x01},
         [](ISynchronizer& s) {
             Maybe<Dictionary<int32_t, int32_t>> v;
             s.sync("", v);
         }},
        {{0x05, 0x01},
         [](ISynchronizer& s) {
             Maybe<Dictionary<std::string, Point>> v;
             s.sync("", v);
         }},
        {{0x02, 0x08}, [](ISynchronizer& s) { s.checkVersion(7); }},
    };
    for (const auto& [bytes, read] : cases) {
        SynchronizerMem s(bytes);
        // The bytes in the message tell which case failed, as the cases have no names.
        EXPECT_THROW(read(s), Exception) << toHex(bytes);
    }
}

TEST(SynchronizerMem, TheFirstAndTheLastDayCanBeReadFromEachTimeZone) {
    const int64_t first = DateTimeOffset::ticksOf(1, 1, 1),
                  last = DateTimeOffset::ticksOf(9999, 12, 31, 23, 59, 59);
    // The ticks are local time. Nine hours ahead of UTC, the first midnight falls before year 1 in
    // UTC, and eight hours behind, the last second falls after year 9999. The midnight must
    // survive the trip in both cases.
    for (DateTimeOffset date : {DateTimeOffset{first, 9 * 60}, DateTimeOffset{last, -8 * 60}}) {
        SynchronizerMem writer(16);
        writer.sync("", date);
        const std::vector<uint8_t> bytes = writer.getBuffer();
        SynchronizerMem reader(bytes);
        DateTimeOffset read;
        reader.sync("", read);
        EXPECT_EQ(read.midnight(), date.midnight());
    }
}

TEST(SynchronizerMem, AByteArrayThatIsCutOffComesBackShorter) {
    const std::vector<uint8_t> bytes = {0x05, 0x03, 0xAA, 0xBB};
    SynchronizerMem s(bytes);
    List<uint8_t> array;
    // The count says 3 but two bytes are left. Unlike sync on a list, syncbytes then returns what
    // is there and raises no error, so a caller who needs the full length must compare it.
    s.syncbytes("", array);
    EXPECT_EQ(toHex(array.get()), "AA BB");
}

TEST(SynchronizerMem, SegmentsAreViewsOfTheInput) {
    const std::vector<uint8_t> content = {1, 2, 3};
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(Visit{[&](ISynchronizer& s) {
        ByteSegment none, segment = std::span(content);
        // The last argument decides whether a presence bit goes in front of the segment.
        s.sync("segment", none, true);
        s.sync("segment", segment, true);
        s.sync("segment", segment, false);
        // Without a presence bit there is no way to express an absent segment, so writing one is
        // an error.
        EXPECT_THROW(s.sync("segment", none, false), ArgumentException);
    }});
    SynchronizerMem s(bytes);
    ByteSegment segment = std::span(content);
    s.sync("segment", segment, true);
    // Reading an absent segment leaves the variable alone, and it still points at the content it
    // had.
    EXPECT_EQ(segment->data(), content.data());
    for (const bool checkExist : {true, false}) {
        s.sync("segment", segment, checkExist);
        EXPECT_EQ(toHex(segment), "01 02 03");
        // The segment ends exactly at the read position inside the input, which proves that
        // nothing was copied. The input therefore has to outlive the segment.
        EXPECT_EQ(segment->data() + 3, bytes.data() + s.position());
    }
    SynchronizerMem passing = SynchronizerMem::CreateRead(bytes);
    passing.sync("segment", segment, true);
    // A reader from CreateRead gets past the absent segment but refuses one with content.
    EXPECT_THROW(passing.sync("segment", segment, true), InvalidOperationException);
}

TEST(SynchronizerMem, AppendsToACallersBufferAndKnowsItsDirection) {
    std::vector<uint8_t> frame = {0, 0, 0, 0};
    {
        // Writing goes on behind the bytes the buffer already has, and these stay as they are. The
        // position counts from the start of the buffer: 4 old bytes, 1 for the length and 2
        // characters make 7.
        SynchronizerMem s = SynchronizerMem::CreateWrite(frame);
        s.WriteString("ab");
        EXPECT_THROW(s.ReadString(), InvalidOperationException);
        EXPECT_EQ(s.position(), 7);
    }
    EXPECT_EQ(toHex(frame), "00 00 00 00 02 61 62");
    // A synchronizer over a span only reads. The refused calls do not move its position, so the
    // text is still found afterwards.
    SynchronizerMem s({frame.data() + 4, 3});
    EXPECT_THROW(s.WriteString(""), InvalidOperationException);
    EXPECT_THROW(s.getBuffer(), InvalidOperationException);
    EXPECT_EQ(s.ReadString(), "ab");
}

TEST(SynchronizerMem, RefusesObjectsThatNestWithoutEnd) {
    // With every bit set, each tree announces another one inside it. Reading must end in an
    // exception before the call stack runs out.
    const std::vector<uint8_t> bytes(100'000, 0xFF);
    EXPECT_THROW(SynchronizerMem::ParseFromBufs<Tree>(std::span(&bytes, 1)), Exception);

    const auto ring = tree(1);
    // A tree that contains itself has no end when written either, so the writer needs a bound as
    // well.
    ring->next = ring;
    EXPECT_THROW(SynchronizerMem::Save(*ring), FormatException);
    // The tree owns itself through this pointer and would never be freed if the ring stayed
    // closed.
    ring->next = nullptr;
}

// What becomes of bytes that nobody wrote: a record or an error, in little time and memory.
void readHostile(std::span<const uint8_t> bytes) {
    // Only Exception counts as a proper refusal. Anything else that is thrown leaves this function
    // and fails the test.
    try {
        SynchronizerMem s(bytes);
        Everything e;
        e.sync(s);
    } catch (const Exception&) {
    }
}

TEST(SynchronizerMem, HostileBytesEndInARecordOrAnError) {
    const std::vector<uint8_t> good = SynchronizerMem::Save(filled());
    // Every shorter beginning of a valid record, the empty one included, must be refused and not
    // read as a complete record.
    for (std::size_t size = 0; size < good.size(); ++size) {
        SynchronizerMem s({good.data(), size});
        EXPECT_THROW(Everything().sync(s), Exception) << size;
    }
    // The fixed seed gives the same inputs on each run, so a failure can be repeated.
    std::mt19937 random(1);
    for (int i = 0; i < 20'000; ++i) {
        std::vector<uint8_t> bytes = good;
        // One to four bits are flipped. The same bit can be drawn twice and is then back at its
        // old value.
        for (int flips = 1 + random() % 4; flips > 0; --flips) {
            bytes[random() % bytes.size()] ^= 1 << random() % 8;
        }
        readHostile(bytes);
        // The version passes, the rest is random.
        for (std::size_t at = 2; at < bytes.size(); ++at) bytes[at] = static_cast<uint8_t>(random());
        readHostile(bytes);
    }
}

TEST(SynchronizerMem, ParallelWritersShareARecord) {
    const Everything record = filled();
    const std::string expected = bytesOf(record);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
        // The threads visit one record without a lock, although sync is not a const method. This
        // holds only while writing leaves the fields untouched.
        threads.emplace_back([&] {
            for (int n = 0; n < 50; ++n) EXPECT_EQ(bytesOf(record), expected);
        });
    }
    for (std::thread& thread : threads) thread.join();
}

} // namespace
} // namespace game
