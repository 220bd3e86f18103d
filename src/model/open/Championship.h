#pragma once

#include "model/open/Page.h"

namespace Palvo::HttpRequest {
struct SSvPvPCSDivisionInfo;
struct SSvSkitPvPCSFinalVoteResult;
struct SSvSkitPvPCSInfo;
}  // namespace Palvo::HttpRequest

// The championship.
namespace Palvo::Scenes::MatchPvP::TROVEX {

// A section of it, by its number.
enum SectionType { QualifyPre = 1, QualifyLast, Final, Playoff = 5 };
template <Palvo::Open::Id id>
struct SectionPage : Page<id> {
    int mEventId = 0, mSectionType = 0;
};
namespace Top {
using Builder = SectionPage<"MatchPvP.TROVEX.Top">;
}
namespace ExtendTop {
using Builder = SectionPage<"MatchPvP.TROVEX.ExtendTop">;
}

// How it stands.
namespace OverallInfo {
enum Type { PlayoffT = 3, FinalT };
struct Builder : Page<"MatchPvP.TROVEX.OverallInfo"> {
    int mType = 0, mEventId = 0;
    int mInitTabFinal = 1;  // the play-offs, the final
    bool mIsTrovexExtend = false;
};
}  // namespace OverallInfo

// The matches of one group, to vote for or to watch.
template <Palvo::Open::Id id>
struct GroupPage : Page<id> {
    int mEventId = 0, mGroupIdx = 0;
    Ref<HttpRequest::SSvPvPCSDivisionInfo> mDivisionInfo;
};
namespace Support::Tournament {
using Builder = GroupPage<"MatchPvP.TROVEX.Support.Tournament">;
}
namespace Watch::Tournament {
struct Builder : GroupPage<"MatchPvP.TROVEX.Watch.Tournament"> {
    String mTournamentName;
    int mInitTournamentTab = 0;  // the play-offs, the final
    bool mIsTrovexExtend = false;
};
}  // namespace Watch::Tournament

// Its result, told as a story.
namespace ResultDrama {
struct Builder : Page<"MatchPvP.TROVEX.ResultDrama"> {
    int mEventId = 0, mOpenAllResult = 0;
};
}  // namespace ResultDrama

namespace ResultDrama::Effect {
struct Builder : Overlay<"MatchPvP.TROVEX.ResultDrama.Effect"> {
    Ref<HttpRequest::SSvSkitPvPCSInfo> mSkitPvPCSInfo;
};
}  // namespace ResultDrama::Effect

namespace Support::ResultDrama::Effect {
struct Builder : Overlay<"MatchPvP.TROVEX.Support.ResultDrama.Effect"> {
    Ref<HttpRequest::SSvSkitPvPCSFinalVoteResult> mSkitPvPCSFinalVoteResult;
    Callback<> mNextDialog;  // it has closed, and there are prizes
};
}  // namespace Support::ResultDrama::Effect

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
