// Makes the films in which players see how a class fights, in the game itself.

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <filesystem>
#include <iostream>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/Session.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/tools/sandbox/OfflineBattle.h"
#include "client/tools/sandbox/TestGame.h"
#include "core/generic/Exception.h"
#include "core/log/ProgramLog.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "engine/device/Application.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/scene/Camera.h"
#include "engine/screen/Window.h"
#include "tools/Client/SampleFiles.h"
#include "tools/RunTool.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr auto usage = R"(ClassFilms FOLDER
    Films each class into FOLDER while it fights in the scene ClassFilm.
    It needs a display: xvfb-run ClassFilms sampledata/cab_video
)";

constexpr int width = 480, height = 270;
constexpr int pace = 25; // pictures in a second
// Six seconds, which makes 150 pictures.
constexpr int length = 6 * pace;

// --- The file ---

void check(bool isGood, const char* otherwise) {
    if (!isGood) throw InvalidOperationException(otherwise);
}

// An MP4 file of VP9.
class FilmFile {
public:
    // Prepares everything that add needs. The order matters: the encoder's settings must stand
    // before it is opened, the stream takes its parameters from the opened encoder, and the header
    // needs the stream.
    explicit FilmFile(const fs::path& file) {
        avformat_alloc_output_context2(&format_, nullptr, "mp4", file.c_str());
        const AVCodec* const codec = avcodec_find_encoder_by_name("libvpx-vp9");
        check(format_ && codec, "No encoder for VP9");
        codec_ = avcodec_alloc_context3(codec);
        codec_->width = width;
        codec_->height = height;
        codec_->pix_fmt = AV_PIX_FMT_YUV420P;
        // One unit of time is one picture, so a frame's pts is simply its number.
        codec_->time_base = {1, pace};
        codec_->gop_size = length; // it is only seen from its beginning
        // MP4 keeps the encoder's parameters in the file's header and not with each key frame.
        // This has to be set before the encoder is opened.
        codec_->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
        AVDictionary* options = nullptr;
        av_dict_set(&options, "crf", "40", 0); // quality: less is better and larger
        // With a bit rate of 0, crf alone decides the quality; otherwise the rate would be a limit
        // as well.
        av_dict_set(&options, "b", "0", 0);
        const bool isOpen = avcodec_open2(codec_, codec, &options) == 0;
        // Freed before the check, so that the options do not leak when it throws.
        av_dict_free(&options);
        check(isOpen, "The encoder does not begin");
        AVStream* const stream = avformat_new_stream(format_, nullptr);
        avcodec_parameters_from_context(stream->codecpar, codec_);
        // A mere wish: writing the header may choose another time base, which is why write
        // converts the times of each packet.
        stream->time_base = codec_->time_base;
        check(avio_open(&format_->pb, file.c_str(), AVIO_FLAG_WRITE) >= 0 &&
                  avformat_write_header(format_, nullptr) >= 0,
              notWritten);

        frame_ = av_frame_alloc();
        frame_->width = width;
        frame_->height = height;
        frame_->format = codec_->pix_fmt;
        frame_->pts = 0;
        // Reserves the memory by the size and format set above, so these must come first.
        av_frame_get_buffer(frame_, 0);
        scaler_ = sws_getContext(width, height, AV_PIX_FMT_RGBA, width, height, codec_->pix_fmt, SWS_BILINEAR,
                                 nullptr, nullptr, nullptr);
    }

    void add(const Picture& picture) {
        // The encoder may still hold on to the last picture's memory; in that case the frame gets
        // a copy of its own before it is drawn over.
        av_frame_make_writable(frame_);
        const int row = 4 * width, upwards = -row;
        // The picture's rows run from bottom to top, the film's from top to bottom. So reading
        // starts at the last row, 269 * 1920 bytes in, and goes back 1920 bytes for each row. The
        // picture must be RGBA and exactly width by height.
        const uint8_t* const top = picture.bytes().data() + (height - 1) * row;
        sws_scale(scaler_, &top, &upwards, 0, height, frame_->data, frame_->linesize);
        write(frame_);
        ++frame_->pts;
    }

    // Gets the frames that the encoder still holds, then writes the trailer, without which the MP4
    // cannot be played. The file is closed before either result is checked, so a bad trailer does
    // not leave it open.
    void finish() {
        write(nullptr);
        const bool isWhole = av_write_trailer(format_) == 0;
        check(avio_closep(&format_->pb) >= 0 && isWhole, notWritten);
    }

    ~FilmFile() {
        // After finish this does nothing, since avio_closep has set pb to null. When an exception
        // ends the film early, it closes the file here, and it must do so while format_ still
        // exists.
        avio_closep(&format_->pb);
        sws_freeContext(scaler_);
        av_frame_free(&frame_);
        avcodec_free_context(&codec_);
        avformat_free_context(format_);
    }

private:
    static constexpr auto notWritten = "The file cannot be written";

    // Writes a frame. None ends the film.
    void write(const AVFrame* frame) {
        avcodec_send_frame(codec_, frame);
        AVPacket* packet = av_packet_alloc();
        // The encoder may keep several frames back before it gives a packet, so one frame can
        // bring none or more than one. The loop ends when it wants more frames or, after the null
        // frame, has no more to give.
        while (avcodec_receive_packet(codec_, packet) == 0) {
            // One picture long, in the encoder's time base, so it must be set before the
            // conversion. If the stream counts in 1/12800 s, 1 becomes 512.
            packet->duration = 1;
            av_packet_rescale_ts(packet, codec_->time_base, format_->streams[0]->time_base);
            // Takes over the packet's contents and leaves it blank, so the same packet can receive
            // the next ones.
            check(av_interleaved_write_frame(format_, packet) == 0, notWritten);
        }
        av_packet_free(&packet);
    }

    AVFormatContext* format_ = nullptr;
    AVCodecContext* codec_ = nullptr;
    AVFrame* frame_ = nullptr;
    SwsContext* scaler_ = nullptr;
};

// --- The fight ---

void step() {
    // The game goes on by 0.04 s for each picture, however long the picture takes to make.
    FrameLoop::step(1.0f / pace);
}

void awaitBattle(const Sandbox::TestGame& game) {
    // Has no limit of time: a battle or an error of the modules ends the waiting.
    while (!game.battle()) {
        check(!ModuleManager::HasError(), "The game does not begin");
        step();
    }
}

void begin(Sandbox::TestGame& game, const RaceType& race) {
    game.my[0].race = race;
    game.Reset();
    awaitBattle(game);
    Scenes::findObject("TestSkillRangeDisplayer")->destroy(); // it is for developers
    if (race == "ShadowArrow") { // his backflips would carry him away from the fight
        const auto slots = Session::GetShortcutSlotDataSourceTeamInfo();
        // The third skill slot, as the first has the index SkillSlot_1_StartIdx itself.
        slots->Set(ShortcutSlotIdx{static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx) + 2}, 0,
                   false);
    }
}

// Points the camera over the hero's shoulder, to where his enemies come from.
void look(Camera& eye, const Vector3& hero) {
    // The offsets are fixed in the world and do not turn with the hero. With him at (10, 0, 5),
    // the camera stands at (12.6, 1.9, 1.6) and looks at (10, 0.8, 7.4).
    eye.object()->setPosition(hero + Vector3(2.6f, 1.9f, -3.4f));
    eye.object()->lookAt(hero + Vector3(0, 0.8f, 2.4f));
}

void makeFilm(const OfflineBattle& battle, const fs::path& file) {
    constexpr int before = pace; // until it begins in earnest
    Camera& eye = *SceneObject::create("eye")->add<Camera>();
    eye.fieldOfView = 40;
    eye.background = {0.36f, 0.6f, 0.9f, 1};
    eye.setEnabled(false); // the window shows the game
    // One second of the battle passes before the file is opened, and is not filmed.
    for (int frame = 0; frame < before; ++frame) step();
    FilmFile film(file);
    const auto place = [] { return WorldProxy::instance()->getHero()->getPos(); };
    Vector3 hero = place();
    // A battle that is over sooner gives a shorter film, which finish still completes.
    for (int frame = 0; frame < length && !battle.isOver(); ++frame) {
        step();
        // Each picture halves the distance to him: if he leaps 4 m and stays there, the camera is
        // 2 m behind, then 1 m, then half a metre.
        hero = Vector3::Lerp(hero, place(), 0.5f); // it follows him softly
        look(eye, hero);
        // Drawn at 960 by 540 and scaled down to the 480 by 270 that the film file expects.
        film.add(eye.photograph(2 * width, 2 * height).scaled(width, height)); // with finer edges
    }
    film.finish();
    std::cout << file.string() << '\n';
}

int run(const std::vector<std::string>& arguments) {
    if (arguments.size() != 1) {
        std::cerr << usage;
        return 2;
    }
    const fs::path folder = arguments[0];
    fs::create_directories(folder);
    Logger::Init("", {std::make_shared<ProgramLog>()});
    Folders::useSystem("game-pictures");
    useSampleFiles();
    Application::isDevelopment = true;
    Window::open("films");
    Scenes::load("ClassFilm");
    step();
    auto& game = *Scenes::find<Sandbox::TestGame>();
    // This first battle is not filmed. It is awaited so that the game has begun before the table
    // of classes is read.
    awaitBattle(game);
    std::vector<RaceType> classes; // each battle reads the tables anew
    // Copies the ids instead of keeping the table's pointers, which would not outlast the next
    // reading of the tables.
    for (const ChrData* const each : Data::ChrTable()->GetAllChrs(false)) classes.push_back(each->id);
    for (const RaceType& each : classes) {
        begin(game, each);
        // The battle is fetched anew for each class, after begin has waited for it, so it is not
        // null here. The class gives the file its name, as in ShadowArrow.mp4.
        makeFilm(*game.battle(), folder / (each.ToString() + ".mp4"));
    }
    Window::close();
    return 0;
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    return game::runTool(count, arguments, game::run);
}
