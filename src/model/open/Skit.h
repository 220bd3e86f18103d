#pragma once

#include "engine/Array.h"
#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvSkitClFlagInfo;
struct SSvSkitDialog;
struct SSvSkitInfo;
}  // namespace Palvo::HttpRequest

namespace Palvo::Base::Sim3D {
class Sim3DChara;
}  // namespace Palvo::Base::Sim3D

namespace Palvo::Base::Drama {

class Director;  // shell/skit/Director.h

// A script asks the screen below for something, by a number. When that is done, the screen calls the director's CLRequestDone.
using onRequest = Callback<Director&, int, const Ref<HttpRequest::SSvSkitClFlagInfo>&>;
// Sends the server what has come of the skit, such as the director's SelectChoiceResultIdx, and then calls the callback.
using onSendResult = Callback<Director&, const Callback<>&>;

struct LogItem {
    String name, talk;
};

struct SummaryPage {
    int64_t number;  // from 1; the pages are shown in this order
    String title, msg;
    String fname;  // the file of a picture, with its ending
};

}  // namespace Palvo::Base::Drama

// Story skits, whose builders are called Argument, and the windows that they open.
namespace Palvo::Scenes {

// Tells a story over the whole screen.
namespace Drama {
struct Argument : Page<"Drama"> {
    Ref<HttpRequest::SSvSkitInfo> skit;
    String title;                    // is shown on a card before the story; none: no card
    int title_type = 0;              // a DRAMA_TITLE_TYPE_ of GameDef: chooses the colour of that card
    int autostop = 0;                // 1 ends the league's auto-progress, 2 does so if the user wants that
    Callback<> sceneInitCb;          // called while the story is loaded
    Callback<> sceneStartCb;         // called when its view is there
    Callback<> doneCb;               // called when the view of the story has gone
    Callback<> sceneDestroyCb;       // called when the whole scene has gone
    Callback<> doneTransferSceneCb;  // opens the next screen; without it the user comes back to the last one
    Base::Drama::onSendResult sendResultCb;
    RORUR::Scene::ITransition* transition() const override;
};
}  // namespace Drama

// Tells a story over the screen that is open, which can still be seen. Guides are told this way. The name Overlay is taken: every
// window derives from that template.
namespace Overlay_ {
struct Argument : Overlay<"Overlay"> {
    Ref<HttpRequest::SSvSkitInfo> skit;
    Callback<> startSeCb;            // called when the view of the story is shown, to begin a sound
    Callback<> doneCb;               // called when the view of the story has gone
    Callback<> doneSeCb;             // called after doneCb, to end that sound
    Callback<> doneTransferSceneCb;  // opens the next screen; without it the story only closes
    Base::Drama::onRequest requestCb;
    Base::Drama::onSendResult sendResultCb;
    int checkPanel = -1;        // a step of the way to the national team, shown beside the story; -1 shows none
    bool hideMsgPanel = false;  // there is no panel until the first message
};
}  // namespace Overlay_

// The secretary of the home screen speaks.
namespace DramaHome {
struct Argument : Overlay<"DramaHome"> {
    Ref<HttpRequest::SSvSkitInfo> skit;
    Handle<Base::Sim3D::Sim3DChara> secretary;
    Callback<> doneCb;
    Base::Drama::onRequest requestCb;
    Base::Drama::onSendResult sendResultCb;
};
}  // namespace DramaHome

// Tells a story between two screens. Then it goes back, unless the caller opens the next one.
namespace DramaSceneOneShot {
struct Builder : Page<"DramaSceneOneShot"> {
    Ref<HttpRequest::SSvSkitInfo> mSkit;
    Callback<> mStartSeCb, mEndSeCb, mDoneTransferSceneCb;
    String mBgAfterDrama, mBgmAfterDrama;
};
}  // namespace DramaSceneOneShot

// What has been said in the story so far.
namespace DramaLog {
struct Builder : Overlay<"DramaLog"> {
    Array<Base::Drama::LogItem> items;
};
}  // namespace DramaLog

// The story asks the user something.
namespace Drama::SelectChoice {
struct Answer {
    String mKey;     // the name of the message in the script
    String mMsg;     // what the message says
    int mIndex = 0;  // from 1
};
struct Builder : Overlay<"Drama.SelectChoice"> {
    String mQuestion;
    Array<Answer> mAnswerList;
    Callback<const Answer&> mSelectAnswerCb;
    Callback<> mClosedCb;
};
}  // namespace Drama::SelectChoice

// A window that opens in the middle of a story. The script has its texts.
template <Palvo::Open::Id id>
struct SkitWindow : Overlay<id> {
    Ref<HttpRequest::SSvSkitDialog> mSkitDialog;
    Callback<> mClosedCb;
};
// What an answer of the user has brought, such as an item.
namespace Drama::SelectChoiceResult {
using Builder = SkitWindow<"Drama.SelectChoiceResult">;
}
// The club plays in a better league from now on.
namespace Drama::LeagueRankUp {
using Builder = SkitWindow<"Drama.LeagueRankUp">;
}
// A player has had a burst.
namespace Drama::SkillBurst {
using Builder = SkitWindow<"Drama.SkillBurst">;
}

// Cards to leaf through. The window can be closed once the last card has been seen.
namespace Summary {
struct Builder : Overlay<"Summary"> {
    Array<Base::Drama::SummaryPage> mSummaryData;
    Callback<> mCloseCb;
    bool IsOverlay = false;  // lies above a story that itself lies over a screen
};
}  // namespace Summary

// A new month begins.
namespace Month {
struct Builder : Overlay<"Month"> {
    int mMonth = 1;
    String mMonthBgBase;  // the file of its picture
    Callback<> mClosedCb;
};
}  // namespace Month

}  // namespace Palvo::Scenes
