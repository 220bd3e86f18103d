// The secretary's reports of the week, each with a button to what it is about.
#include "api/ByMode.h"
#include "api/Menu.h"
#include "api/Staff.h"
#include "api/User.h"
#include "model/ApplyReply.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Home.h"
#include "shell/Destination.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "ui/Words.h"
#include "widgets/SpeakingSecretary.h"

namespace Palvo::Scenes::GlobalMenu::SecretarialReport {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::User;
using namespace LanguageExtentions;

// Load() queues these sounds and AnimInEnd() plays one of them, so both must go by the same name.
constexpr const char* kSounds = "se_personnel";
constexpr int kReportCue = 17;

// The two shares, .64 and .36, add up to the full width of the row.
struct cell_report : Component {
    ELEMENT(Label, mText, span(.64f));
    ELEMENT(Button, mButton, span(.36f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("secretarial_info_title"));
    ELEMENT(Label, mMonth, top);
    ELEMENT(Shared::SpeakingSecretary, mSecretary, top);
    ELEMENT(List<cell_report>, mScrollView);

    // Set by Scene::Show() and read when the opening animation ends, so the sound is heard only if
    // there is something to report.
    bool hasReports = false;
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        if (hasReports) Sound::PalvoSound::Play(kSounds, kReportCue);
    }
};

// The reply gives the week, the secretary's words and the rows. A row's button first reports the
// entry as viewed and then leads on to the page that the entry is about.
class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJobLoadSe(kSounds);
        AddJob(ByMode<UserSecretaryInfoListRequest>::Create(), [this](auto reply) { mResponseCache = reply; });
        SetSceneBG(AbName::Home::Bg());
    }

    void Show() override {
        auto& report = *mResponseCache;
        int count = report.secretary_info_list.size();
        mView->mMonth->SetText(
            T("secretarial_info_week", ConvertNumberToMonthFormat(report.month), ConvertNumberToOrderFormat(report.week)));

        // Stays as it is for an empty list. Otherwise both wordings are made with the count, and
        // the helper gets that count to choose between them.
        String summary = T("secretarial_info_nothing");
        if (count > 0)
            summary = GetNumberStringWithPluralCheck(
                count, T("secretarial_info_message_single_form", count), T("secretarial_info_message_plural_form", count));
        mView->mSecretary->Say(report.secretary_model_id, summary);

        mView->mScrollView.Show(report.secretary_info_list, bind(this, &Scene::Fill));
        mView->hasReports = count > 0;
    }

    // Two fields of the entry play different parts: dest_type gives the button's label and action,
    // while `type` is what the server is told once the button is pressed.
    void Fill(cell_report& cell, SSvSecretaryInfo& info) {
        cell.mText->SetText(info.msg);
        auto destination = Shared::DestinationUtil::GetDestData(info.dest_type);
        cell.mButton->SetText(destination.label);
        // Takes copies of the type and the action, because `destination` is gone when Fill()
        // returns, long before a click.
        cell.mButton->onClick = bind(this, [this, type = info.type, open = destination.action] { OnClickItem(type, open); });
    }

    void OnClickItem(int type, const Callback<>& open) {
        // The page opens from the callback, so not before the server has answered. The callback
        // keeps its own copy of `open`, which is only a reference here.
        AddIndependentJob(ByMode<UserSecretarySetViewedRequest>::Create(type),
            [open](auto reply) {
                // Comes before open(), so that the reply is already applied when the next page is
                // built.
                ApplyReply(*reply);
                open();
            },
            {.stays = true});
    }

    // From wherever the menu has opened this page, it is left for the home screen.
    void OnBack2PreviousScene() override { New<HomeTop::Builder>()->ChangeSceneNoReturn(); }

    // Show() reads it without a check, so the job in Load() must have set it by then.
    Ref<UserSecretaryInfoListResponse> mResponseCache;
};

SCREEN("Prefabs/Home/SecretarialReport/secretarial_report")

}  // namespace
}  // namespace Palvo::Scenes::GlobalMenu::SecretarialReport
