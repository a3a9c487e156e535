/*
 * Takes a picture of the game, saves it to the gallery, shows it in a panel and shares it. Take
 * starts TakeScreenShotRoutine, which prepares the overlay, grabs a frame, encodes it in the
 * background and saves it. That leaves two results: screenTex_, which ShowScreenShot draws, and
 * lastSavedPath_, which reading and sharing start from. While a Capture object lives, captureable_
 * is false and Take refuses, so two captures cannot share the overlay and these fields at once.
 */
#include "client/social/screenshot/ScreenShotWidget.h"

#include <cmath>
#include <filesystem>

#include "client/assets/text/LocalData.h"
#include "client/social/screenshot/ScreenShotShareTextData.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/touches/ScreenEffectMgr.h"
#include "core/math/ToInteger.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/text/TextUtil.h"
#include "core/time/DateTimeOffset.h"
#include "core/tools/FileUtil.h"
#include "data/characters/ChrData.h"
#include "engine/device/FramePicture.h"
#include "engine/device/PhotoKits.h"
#include "engine/loop/Background.h"
#include "engine/templates/Templates.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using StageLogo = ScreenShotWidget::StageLogo;

AUTHORED_RECORD(StageLogo, buildstage, logo)
AUTHORED(ScreenShotWidget, Component, btn_openCaptureUI, btn_close, bg_Img, btn_capture, btn_captureWorld,
         btn_shareLatestScreenShot, imageFrame, imageToShow, shutter, captureWithUI, withLogo, fontColor,
         backgroundColor, folderName, fileName, extName, scalePercentage, logoByStage)

// --- The panel ---

void ScreenShotWidget::onCreate() {
    onClick(btn_openCaptureUI, [this] { Reactive(); });
    onClick(btn_close, [this] { Reactive(); });
    InnerPanel::on(*bg_Img, [this] { Reactive(); });
    onClick(btn_capture, [this] { TakeScreenShot(); });
    onClick(btn_captureWorld, [this] { TakeScreenShotWithoutUI(); });
    onClick(btn_shareLatestScreenShot, [this] { ShareLatestScreenShot(); });
    shutter->setActive(false);
    // There is no picture yet, so this hides the image and disables the share button.
    ShowScreenShot(*imageToShow);
    showPanel(false);
}

void ScreenShotWidget::SetLock(bool isLocked) {
    btn_openCaptureUI->object()->setActive(!isLocked);
}

void ScreenShotWidget::Reactive() {
    showPanel(!widgetOpen_);
}

void ScreenShotWidget::showPanel(bool open) {
    widgetOpen_ = open;
    bg_Img->setActive(open);
}

void ScreenShotWidget::ShowScreenShot(Image& image) {
    // The image borrows the texture, which screenTex_ owns. Whoever replaces screenTex_ has to
    // call this again, or the image points to a texture that is gone.
    image.picture = screenTex_.get();
    image.object()->setActive(screenTex_ != nullptr);
    GUIHelper::SetInteractable(btn_shareLatestScreenShot, screenTex_ != nullptr);
    if (!screenTex_) return;
    const Vector2 size(static_cast<float>(screenTex_->width()), static_cast<float>(screenTex_->height()));
    const Vector2 room = Rect::of(*imageFrame).size() - Vector2(4, 4);
    // The smaller ratio fits the whole picture in and keeps its proportions. In a frame of 484 by
    // 304 the room is 480 by 300, so 1920 by 1080 is scaled by 0.25, not 0.277, and becomes 480 by
    // 270.
    Rect::of(*image.object()).setSize(size * std::min(room.x / size.x, room.y / size.y));
}

// --- Taking one ---

// Touches leave no marks on the picture, and no second one begins. All that ends however the capture ends.
struct ScreenShotWidget::Capture {
    explicit Capture(ScreenShotWidget& widget) : widget(&widget) { set(true); }
    // A copy would end the capture a second time, while the first may still run.
    Capture(const Capture&) = delete;
    ~Capture() { set(false); }

    void set(bool runs) const {
        if (ScreenEffectMgr::Instance) ScreenEffectMgr::Instance->turnOnOff(!runs);
        // The widget can be destroyed during a capture. The touch effects above belong to the
        // whole screen and are turned on again even then.
        if (!widget) return;
        widget->captureable_ = !runs;
        widget->shutter->setActive(runs);
        // Also covers a routine that ends before it has hidden the text itself.
        if (!runs && widget->screenShotCanvas_) widget->screenShotCanvas_->infoText->setActive(false);
    }
    const Ref<ScreenShotWidget> widget;
};

void ScreenShotWidget::Take(bool withUI, bool edit) {
    // A request during a capture is dropped, not kept for later.
    if (!captureable_) return Logger::Log("Can't Capture now");
    start(TakeScreenShotRoutine(withUI, edit));
}

void ScreenShotWidget::prepareCanvas() {
    // Made at the first capture and used again by later ones. Moving it to the end each time puts
    // it over whatever has joined the overlay since.
    if (!screenShotCanvas_) {
        SceneObject* const root = WindowManager::instance()->overlayRoot->object();
        screenShotCanvas_ = Templates::make("Ui/ScreenShotCanvas", root)->get<ScreenShotCanvasManager>();
    }
    screenShotCanvas_->object()->toLast();
    const BuildStage stage = BuildSetting::currentSetting().buildStage;
    const auto found = std::ranges::find(logoByStage, stage, &StageLogo::buildstage);
    // Without an entry for this stage the canvas keeps the logo it has.
    if (found == logoByStage.end()) return;
    screenShotCanvas_->img_logo->picture = found->logo.get();
    Logger::Log(format("Logo Seleceted, {0}, {1}", stage, found->logo ? found->logo->name() : ""));
}

// "LV12.Hunter", his class and guild, and the time.
void ScreenShotWidget::SetPlayerInfo() {
    const DateTimeOffset now = DateTimeOffset::deviceNow().toLocal();
    // Taken from the same moment as the text on the picture, so the file name agrees with it. The
    // routine reads it once the picture is encoded.
    fileTime_ = now.text("yyyyMMdd_HHmmss");
    const ChrData* const character = mine().chrData();
    std::string info = format("LV{0}.{1}\n{2}", mine().level(), mine().Name(),
                              character ? MonsterDescTool::BuildClassName(character->classType) : "");
    const auto joined = Session::instance()->guildJoinState;
    if (GuildJoinStateSchema::hasJoinedGuild(joined.get(), GuildMemberType::Member))
        info += ", " + joined->guildName.get();
    screenShotCanvas_->SetPlayerInfo(info + "\n" + now.text("dd/MM/yyyy HH:mm"), fontColor);
    screenShotCanvas_->textBackground->color = backgroundColor;
}

namespace {

struct Shot {
    Picture picture;
    std::vector<uint8_t> file;
};
Shot develop(Picture picture) {
    const std::span<uint8_t> bytes = picture.bytes();
    // Byte 3 of each group of four is the alpha. It is set to full, so that nothing in the saved
    // picture is see-through, whatever the frame held there.
    for (std::size_t i = 3; i < bytes.size(); i += 4) bytes[i] = 255;
    // Encoded before the picture is moved into the result, while it still has its pixels.
    std::vector<uint8_t> file = picture.toPng();
    return {std::move(picture), std::move(file)};
}

} // namespace

Routine ScreenShotWidget::TakeScreenShotRoutine(bool withUI, bool edit) {
    // Lies in the coroutine's frame, so further captures are refused during all the waits below,
    // saving included.
    const Capture capture(*this);
    prepareCanvas();
    // The panel would otherwise be in the picture. It comes back once the frame is taken, also if
    // that failed.
    showPanel(false);
    SetPlayerInfo();
    screenShotCanvas_->infoText->setActive(edit);
    co_await endOfFrame(); // so it is in the next one
    const Answer<Picture> answer = FramePicture::take(withUI);
    Picture picture = co_await answer;
    // The text goes before the flash starts, since it is meant for the picture and not for the
    // player's screen.
    screenShotCanvas_->infoText->setActive(false);
    screenShotCanvas_->flash->Show();
    showPanel(true);
    if (picture.empty()) co_return Toast::ShowMsg(hint("screenshot.failed"));

    // Encoding would hold up the game, so it runs in the background. The picture is moved there
    // and comes back with its file, because the texture below still needs it.
    Shot shot = co_await inBackground(&develop, std::move(picture));
    const std::string album = "storage/emulated/0/DCIM/" + folderName;
    const std::string name = fileName + "_" + fileTime_ + "." + extName;
    // The path is the one the gallery reports, and an empty one means that saving failed. It
    // replaces the former path even then, so an older picture is not shared in place of this one.
    lastSavedPath_ = co_await Gallery::get().save(std::move(shot.file), album, name);
    // The new picture is shown whether or not it could be saved.
    screenTex_ = std::make_unique<Texture>(std::move(shot.picture));
    ShowScreenShot(*imageToShow);
    if (lastSavedPath_.empty()) {
        Logger::Warning("ScreenShot Save Failed : " + album + "/" + name);
        co_return Toast::ShowMsg(hint("screenshot.failed"));
    }
    Logger::Log("ScreenShot Saved : " + lastSavedPath_);
    Toast::ShowMsg(hint("screenshot.saved"));
}

// --- A logo on a picture ---

Picture ScreenShotWidget::ResizeTexture(const Picture& picture, int32_t width, int32_t height) {
    Picture resized(width, height);
    const auto from = [](int32_t place, int32_t side, int32_t sourceSide) {
        // Rounds down to a source pixel. From 50 pixels to 100, place 99 takes pixel 49, so a
        // place below side stays inside the source. The product is made in 64 bits, as it may not
        // fit into 32.
        return static_cast<int32_t>(int64_t{place} * sourceSide / side);
    };
    for (int32_t y = 0; y < height; ++y) {
        for (int32_t x = 0; x < width; ++x) {
            resized.setPixel(
                x, y, picture.pixel(from(x, width, picture.width()), from(y, height, picture.height())));
        }
    }
    return resized;
}

Picture ScreenShotWidget::AddSpriteToTexture(Picture base, const Picture& sprite, bool isRight, bool isTop,
                                             bool scaleSet) const {
    // An empty sprite has no width to divide by below.
    if (sprite.empty()) return base;
    const auto nearest = [](float side) { return toInteger<int32_t>(std::nearbyint(side)); };
    // scalePercentage is a factor of the picture's width, and the height follows the sprite's
    // proportions. With 0.2, a picture 1920 wide gets a logo 384 wide, and a sprite of 200 by 100
    // becomes 384 by 192. Without scaleSet the logo is as wide as the picture.
    const int32_t width = nearest(static_cast<float>(base.width()) * (scaleSet ? scalePercentage : 1));
    const int32_t height = nearest(static_cast<float>(sprite.height()) * static_cast<float>(width) /
                                   static_cast<float>(sprite.width()));
    const Picture logo = ResizeTexture(sprite, width, height);
    // Rows count from the bottom, so it is the top edge that needs an offset: 1080 less 192 puts
    // the logo's lowest row at 888.
    const int32_t left = isRight ? base.width() - width : 0, below = isTop ? base.height() - height : 0;
    for (int32_t y = 0; y < height; ++y) {
        for (int32_t x = 0; x < width; ++x) {
            const Color color = logo.pixel(x, y);
            // Pixels are replaced and not blended. Fully clear ones leave the picture as it is,
            // while half clear ones bring their own alpha into it.
            if (color.a > 0) base.setPixel(left + x, below + y, color);
        }
    }
    return base;
}

// --- The last one, from its file ---

bool ScreenShotWidget::isFileThere(std::string_view purpose) const {
    const std::filesystem::path file = lastSavedPath_, folder = file.parent_path();
    std::error_code unreadable; // counts as gone
    // The folder is looked up apart from the file so that the warning can name which of the two is
    // missing.
    const bool hasFolder = std::filesystem::exists(folder, unreadable);
    if (hasFolder && std::filesystem::exists(file, unreadable)) return true;
    Logger::Warning(format("{0} {1} is not exist{2}", (hasFolder ? file : folder).string(),
                           hasFolder ? "file" : "folder", purpose));
    return false;
}

void ScreenShotWidget::ReadScreenShotFileAndShow(Image& image) {
    if (isFileThere("")) start(read(Ref(&image)));
}
Routine ScreenShotWidget::read(Ref<Image> image) {
    try {
        const auto decode = [](const std::string& path) { return Picture::read(FileUtil::readBytes(path)); };
        Picture picture = co_await inBackground(decode, lastSavedPath_);
        // The image may have been destroyed during the wait. Its Ref tells, where the plain
        // reference of the caller could not.
        if (!image) co_return;
        screenTex_ = std::make_unique<Texture>(std::move(picture));
        ShowScreenShot(*image);
    } catch (const std::exception& e) {
        // screenTex_ is replaced after the reading has succeeded, so a failure leaves the picture
        // that was shown before.
        Logger::Warning(std::string("Failed to read screenshot ") + e.what());
    }
}

// --- Sharing it ---

void ScreenShotWidget::ShareLatestScreenShotFile() {
    if (isFileThere("(share)")) startForLife(share());
}

void ScreenShotWidget::ShareLatestScreenShot() {
    // The button is enabled as soon as there is a texture, also if that one could not be saved.
    // Then there is no file to share.
    if (lastSavedPath_.empty()) return Toast::ShowMsg(hint("screenshot.failed"));
    startForLife(share());
}

Routine ScreenShotWidget::share() {
    ShareDialog::Content content;
    content.file = lastSavedPath_;
    const auto* const texts = ScreenShotShareTextData::Instance().FindSetting(BuildSetting::runtimeStage(),
                                                                              LocalData::CurLanguage());
    if (texts) {
        content.subject = texts->subject;
        content.text = texts->text;
        // The data spells a line break as a backslash and an n, two characters that become a real
        // break here.
        content.link = trim(replaceAll(texts->url, "\\n", "\n"));
        Logger::Log(format("Stage:{0}, lang:{1}, SUB:{2}, TXT:{3}, TARGETURL:{4}",
                           BuildSetting::runtimeStage(), LocalData::CurLanguage(), content.subject,
                           content.text, content.link));
    } else {
        // The picture is then shared on its own, with subject, text and link empty.
        Logger::Warning("ShareTexts not found for the current build stage and language.");
    }
    Logger::Log(format("ShareMessage: {0}, {1}, {2}", content.subject, content.text, content.link));
    // Set before the dialog opens and taken back once it has answered, whether or not anything was
    // shared.
    Session::instance()->SwitchingApp = true;
    const ShareDialog::Result result = co_await ShareDialog::get().share(std::move(content));
    // The session may have ended while the dialog was open. No field of this widget is read after
    // the wait either.
    if (Session::instance()) Session::instance()->SwitchingApp = false;
    Logger::Log(format("Share result: {0}, selected app: {1}", result.shared, result.application));
    Logger::Log("sharecompleted");
    if (!result.shared) Toast::ShowMsg(hint("screenshot.notshared"));
}

} // namespace game
