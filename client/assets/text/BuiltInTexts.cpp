/*
 * Holds a few messages in the program itself and looks them up by key. GetBuiltInMsg searches the
 * table from the top and asks the matching entry for its text in the current language; the second
 * form hands the result to formatList with its arguments. A key without a text comes back as it
 * is.
 */
#include "client/assets/text/LocalStringMgr.h"
#include "core/text/FormatValues.h"

namespace game {

namespace {

struct BuiltInText {
    // Entries of the table below list their texts in this order; swapped ones would compile and
    // show the wrong language.
    std::string_view key, korean, english, japanese;

    // Empty for a language that it lacks.
    std::string_view in(LanguageType language) const {
        switch (language) {
            case LanguageType::Korean:
                return korean;
            case LanguageType::Japanese:
                return japanese;
            // These languages have no column of their own and show English.
            case LanguageType::English:
            case LanguageType::Thai:
            case LanguageType::Chinese:
            case LanguageType::Chinese_Simple:
            case LanguageType::Indonesia:
                return english;
            default:
                return {};
        }
    }
};

constexpr BuiltInText builtInMsgs[] = {
    {"gotoappmarket", "최신 버전을 다운받아주세요.",
     "Your client need to be updated. Please go to update at store.",
     "最新バージョンをインストールしてください。"},
    {"predownload_confirm", "패치 시작을 위해 {0}의 다운로드가 필요합니다.",
     "{0} of download are required to start patching.", "パッチ開始のために{0}のダウンロードが必要です。"},
    {"supportastcfail",
     "'ASTC'그래픽지원이 원활하지 않은 기기 입니다. 이상현상이 발생하면 'ASTC' 그래픽 지원등을 활성화 시켜 "
     "주세요.",
     "It is a device that does not support 'ASTC' graphics. If an abnormality occurs, please activate 'ASTC' "
     "graphic support.",
     "ASTCグラフィックのサポートが円滑ではないデバイスです。異常が発生しましたらASTCグラフィックのサポート等"
     "を"
     "活性化させてください。"},
    {"patchdownload", "{0}를 추가 다운로드 합니다.", "{0} additional downloads.",
     "{0}を追加ダウンロードします。"},
    {"loginmessagewindow.title", "알림", "Notice", "お知らせ"},
    {"loginmessagewindow.ok", "확인", "Ok", "確認"},
    {"loginmessagewindow.yes", "예", "Yes", "はい"},
    {"loginmessagewindow.no", "아니오", "No", "いいえ"},
};

} // namespace

std::string LocalStringMgr::GetBuiltInMsg(std::string_view key) {
    for (const BuiltInText& each : builtInMsgs) {
        const std::string_view text = each.key == key ? each.in(CurLang()) : std::string_view();
        // An empty text doesn't end the search, so a language without a text leads to the key
        // below.
        if (!text.empty()) return std::string(text);
    }
    return std::string(key);
}

std::string LocalStringMgr::GetBuiltInMsg(std::string_view key, std::initializer_list<FormatArg> args) {
    // For "patchdownload" in English, formatList gets "{0} additional downloads." and the
    // arguments.
    return formatList(GetBuiltInMsg(key), args);
}

} // namespace game
