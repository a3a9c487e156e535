#include "engine/device/Kit.h"

#include <gtest/gtest.h>

#include "engine/assets/Picture.h"
#include "engine/device/OutsideStore.h"
#include "engine/device/PhotoKits.h"
#include "engine/device/WebView.h"
#include "tests/support/Finish.h"

namespace game {
namespace {

namespace fs = std::filesystem;

TEST(Kit, OfATestTakesThePlaceOfTheStandIn) {
    TestEngine engine;
    // Asks for the camera anew at each call, so it meets whichever one is installed at that
    // moment.
    const auto take = [&] { return finish(engine, PhotoCamera::get().takePicture()); };
    EXPECT_EQ(take().permission, Permission::Denied);
    {
        struct : PhotoCamera {
            Task<PickedFile> takePicture() override {
                // The answer takes two seconds, so finish has to run the engine until the task is
                // done.
                co_await seconds(2);
                co_return {Permission::Granted, "picture.jpg"};
            }
        } camera;
        EXPECT_EQ(take().path, "picture.jpg");
    }
    EXPECT_EQ(take().path, "");
}

TEST(Kit, IsGoneWhateverTheOrder) {
    struct Voice : Kit<Voice> {};
    Voice& standIn = Voice::get();
    auto earlier = std::make_unique<Voice>();
    auto later = std::make_unique<Voice>();
    earlier.reset();
    EXPECT_EQ(&Voice::get(), later.get());
    later.reset();
    EXPECT_EQ(&Voice::get(), &standIn);
}

TEST(Gallery, SavesAmongThePlayersPictures) {
    TestEngine engine;
    const std::vector<uint8_t> file = Picture(3, 2).toPng();
    // Only the last part of the album and of the file name counts, so neither can lead out of the
    // pictures folder.
    const std::string path = finish(engine, Gallery::get().save(file, "../Album", "../../shot.png"));
    EXPECT_EQ(path, Folders::pictures / "Album/shot.png");
    EXPECT_EQ(fs::file_size(path), file.size());
    // A name that is taken gets a number. The one-byte content shows below that the first file was
    // not overwritten.
    for (const char* const name : {"shot (2).png", "shot (3).png"}) // of the same second
        EXPECT_EQ(finish(engine, Gallery::get().save({1}, "Album", "shot.png")),
                  Folders::pictures / "Album" / name);
    EXPECT_EQ(fs::file_size(path), file.size());

    // Nothing usable is left of "..", so an empty path is returned and nothing is written.
    EXPECT_EQ(finish(engine, Gallery::get().save(file, "..", "shot.png")), "");
    EXPECT_FALSE(fs::exists(Folders::pictures.parent_path() / "shot.png"));

    engine.device.folder.write("pictures/file", "in the way");
    // A file stands where the album's folder would have to be, and this failure also comes back as
    // an empty path.
    EXPECT_EQ(finish(engine, Gallery::get().save(file, "file", "shot.png")), "");
}

TEST(WebView, TellsThatThereAreNoPages) {
    TestEngine engine;
    auto* view = SceneObject::create("page")->add<WebView>();
    std::string failed;
    view->pageFailed.add([&](int32_t status, const std::string& address) {
        failed += std::to_string(status) + " " + address;
    });
    view->load("https://game.test/");
    // The failure is not reported from within load, so a caller can finish its own work first.
    EXPECT_EQ(failed, "");
    engine.frames(1);
    EXPECT_EQ(failed, "0 https://game.test/");
    view->load("https://game.test/");
    // The report for this second load is still pending and must not touch the destroyed view.
    view->object()->destroyNow();
    engine.frames(1);
}

class Shopper : public OutsideStore::Listener {
public:
    // The count lives outside, so it can still be read after a Shopper is destroyed.
    explicit Shopper(int& failures) : failures_(failures) {}
    void onReady() override {}
    void onFailed(StoreFailure reason, const std::string&) override {
        // The comparison adds 1 or 0, so failures for another reason are not counted.
        failures_ += reason == StoreFailure::PurchasingUnavailable;
    }
    void onPaid(const OutsideStore::Product&) override {}
    void onPaymentFailed(const OutsideStore::Product&, bool) override {}
    void onPaymentPostponed(const OutsideStore::Product&) override {}

private:
    int& failures_;
};

TEST(OutsideStore, IsNotAvailable) {
    TestEngine engine;
    int failures = 0;
    Shopper shopper(failures);
    OutsideStore::get().start(shopper, {});
    EXPECT_EQ(failures, 0);
    engine.frames(2);
    EXPECT_EQ(failures, 1);

    auto gone = std::make_unique<Shopper>(failures);
    OutsideStore::get().start(*gone, {});
    // The listener goes before its report is due, so the count must stay at 1.
    gone.reset();
    engine.frames(1);
    EXPECT_EQ(failures, 1);
}

} // namespace
} // namespace game
