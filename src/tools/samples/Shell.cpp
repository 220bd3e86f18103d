// Samples: what each screen of dialogs and stories needs to be opened on its own.
#include "api/Dbg.h"
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Skit.h"
#include "model/open/Dialog.h"
#include "model/open/Skit.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

using PALVO::Server::Define::GameDef;

// ---- Dialogs

SAMPLE(Dialog::Argument) {
    builder.type = 1;  // a question
    builder.msg = T("sample_sell_message");
    // A question needs an answer, hence the pair of buttons and not a single one.
    builder.buttons = Dialog::OkCancel();
}

SAMPLE(DialogFlexible::Argument) {
    builder.msg = T("looks_choose");
    // Two buttons, each with its own text. The one that closes the dialog is a separate field and
    // doesn't count among them.
    builder.buttons = {{T("looks_daily")}, {T("looks_weekly")}};
    builder.close_button = {T("common_close")};
}

SAMPLE(DialogAnime::Builder) {
    constexpr int kPointsReached = 500;
    builder.mBacePt = kPointsReached;
}

SAMPLE(NoticeDialog::Builder) {
    // The notice is put together by hand, so this sample sends no request. The object has to exist
    // before its fields can be set.
    builder.mNoticeDialog = New<SSvNoticeDialog>();
    builder.mNoticeDialog->img_name = "banner_news_01";
    builder.mNoticeDialog->text = T("looks_long");
    builder.mNoticeDialog->dest_button_msg = T("looks_scout");
}

// ---- Skits

static Ref<SSvSkitInfo> skit() {
    constexpr int kFirstStory = 1;  // of all that the server has
    // Waits for the server's reply and keeps only the story in it. The samples below that call
    // this each send a request of their own.
    return fetch(Dbg::DbgSkitPlayViewRequest::Create(kFirstStory))->skit;
}

// Builds the dialog that three samples below share; they differ just in the message. The type says
// that an item was received, so a prize has to go with it.
static Ref<SSvSkitDialog> news(const String& message) {
    auto dialog = New<SSvSkitDialog>();
    dialog->type = GameDef::SKIT_DIALOG_TYPE_ITEM_GET;
    dialog->msg_list = {message};
    // Takes the last entry of prizes(), and from it the prize alone, without the cell around it.
    dialog->prize = prizes().last()->prize;
    return dialog;
}

SAMPLE(Drama::Argument) { builder.skit = skit(); }      // over the whole screen
SAMPLE(DramaHome::Argument) { builder.skit = skit(); }  // by the secretary of the home screen
SAMPLE(Overlay_::Argument) { builder.skit = skit(); }   // over a screen that can still be seen
SAMPLE(Drama::LeagueRankUp::Builder) { builder.mSkitDialog = news(T("looks_promotion")); }
SAMPLE(Drama::SelectChoiceResult::Builder) { builder.mSkitDialog = news(T("looks_note")); }
SAMPLE(Drama::SkillBurst::Builder) { builder.mSkitDialog = news(T("looks_burst")); }
SAMPLE(Month::Builder) { builder.mMonthBgBase = "first_month_base.png"; }
SAMPLE(Summary::Builder) {
    // A list with a single entry, as one is enough to open the screen.
    builder.mSummaryData = {{.number = 1, .title = T("looks_info"), .msg = T("looks_long"), .fname = "banner_news_01.png"}};
}

SAMPLE(DramaLog::Builder) {
    // The copy has a reason: skit() returns a temporary, and a loop straight over its list could
    // outlive the story that holds it.
    auto messages = skit()->message_list;
    // Every line gets the same speaker, whoever says it in the story; only the body comes from the
    // server.
    for (auto& message : messages) builder.items.add({T("looks_club"), message->body});
}

SAMPLE(Drama::SelectChoice::Builder) {
    builder.mQuestion = T("looks_choose");
    // Each answer needs a key and an index of its own to be told apart: "a" goes with 1 and "b"
    // with 2.
    builder.mAnswerList = {
        {.mKey = "a", .mMsg = T("looks_grow"), .mIndex = 1}, {.mKey = "b", .mMsg = T("looks_match"), .mIndex = 2}};
}

}  // namespace Palvo::Samples
