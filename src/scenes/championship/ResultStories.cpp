// How a section of the championship has ended, and who has won the vote: two stories that the server tells.
#include "api/PvPChampionship.h"
#include "model/open/Skit.h"
#include "scenes/championship/Sections.h"
#include "shell/Context.h"
#include "shell/Destination.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::PvPChampionship;

// Asks for a story, and gives way to it.
template <class Builder>
class DramaScene : public Screen<Builder, DaskExtensions::ViewBase> {
protected:
    void Show() override {
        if (!mSkit) return mNext();
        auto story = New<Drama::Argument>();
        story->skit = mSkit;
        story->doneTransferSceneCb = mNext;
        story->ChangeSceneNoReturn();
    }

    Ref<SSvSkitInfo> mSkit;
    Callback<> mNext;  // leads on after the story, or at once when there is none
};

}  // namespace

namespace ResultDrama {
namespace {

class Scene : public DramaScene<Builder> {
    void Load() override {
        AddJob(PvPCSSectionResultRequest::Create(mBuilder->mEventId, mBuilder->mOpenAllResult), [this](auto reply) {
            mSkit = reply->skit;
            mNext = unbound([reply] {
                auto go = Shared::DestinationUtil::GetNextScene(
                    {.type = reply->dest_type, .value = reply->dest_val1, .value2 = reply->dest_val2, .noReturn = true});
                if (go) go();
                else Context::GoHome();
            });
        });
    }
};

SCREEN("Prefabs/MatchPvP/trovex_result_drama", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace ResultDrama

namespace Support::ResultDrama {
namespace {

class Scene : public DramaScene<Builder> {
    void Load() override {
        mNext = unbound([eventId = mBuilder->mEventId] { SupportTopOf(eventId)->ChangeSceneNoReturn(); });
        AddJob(PvPCSFinalVoteResultRequest::Create(mBuilder->mEventId), [this](auto reply) { mSkit = reply->skit; });
    }
};

SCREEN("Prefabs/MatchPvP/trovex_result_drama", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Support::ResultDrama

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
