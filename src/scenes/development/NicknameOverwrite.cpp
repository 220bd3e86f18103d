// A player has learnt a second nickname: the user chooses which of the two he keeps.
#include "scenes/development/Nicknames.h"

#include "api/Grow.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "scenes/development/Background.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/NicknameIcon.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::Overwrite {
namespace {

constexpr const char* kSounds = "se_abroad";
constexpr int kOverwrittenCue = 30;

// One layout serves both nicknames. Each Show method fills it for its role and hides the button
// that belongs to the other, so a given instance should get just one of the two calls.
struct NicknameInfo : Component {
    ELEMENT(Label, mTtlTxt, heading);
    ELEMENT(Shared::NicknameIcon, mIcon, large);
    ELEMENT(Button, mDiscardBtn, text("athlete_dev_nickname_overwrite_btn_discard"), span(1));
    ELEMENT(Button, mOverwriteBtn, text("athlete_dev_nickname_overwrite_btn_overwrite"), filled, span(1));

    void ShowNew(int id, const Callback<>& discard) {
        using namespace engine::kit;
        paint(node(), kCream, {.radius = kRound, .border = 4, .borderColor = kGold});
        mTtlTxt->SetText(T("athlete_dev_nickname_overwrite_ttl_new"));
        mIcon->UpdateContents(id);
        mDiscardBtn->onClick = discard;
        // The new nickname can be discarded here; taking it is done by the button under the
        // present one.
        mOverwriteBtn->SetActive(false);
    }

    void ShowPresent(int id, const Callback<>& overwrite) {
        constexpr float kSize = 36;  // smaller than the new one
        // Works on a copy of the icon's style, so that the size changes and everything else in the
        // style stays as the element declared it.
        TextStyle style = mIcon->style();
        style.size = kSize;
        mIcon->SetStyle(style);
        mTtlTxt->SetText(T("athlete_dev_nickname_overwrite_ttl_existing"));
        mIcon->UpdateContents(id);
        mDiscardBtn->SetActive(false);
        mOverwriteBtn->onClick = overwrite;
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_top_nickname"));
    ELEMENT(PlayerInfo, mPlayerInfo, top);
    ELEMENT(Label, mMsgTxt, text("athlete_dev_nickname_overwrite_msg"), top);
    ELEMENT(NicknameInfo[2], mNicknameInfos, top);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        SetDevelopmentBg(*this);
        // Loaded along with the scene, because Keep plays a cue from this set later.
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        auto& learnt = *mBuilder->mResponseCache;
        mView->mPlayerInfo->Set(mBuilder->mPlayerDetail);
        // The roles cross over: result_synonym_id is the nickname just learnt, and discarding it
        // means keeping the present one. synonym_id is the one he had, and overwriting it keeps
        // the new one.
        mView->mNicknameInfos[0]->ShowNew(learnt.result_synonym_id, bind(this, [this] { Keep(Kept::Present); }));
        mView->mNicknameInfos[1]->ShowPresent(learnt.synonym_id, bind(this, [this] { Keep(Kept::New); }));
    }

    enum class Kept { Present, New };
    // Both buttons end up here. Declining the question returns with nothing sent, so the user can
    // still pick either side.
    Routine Keep(Kept kept) {
        bool discardsNew = kept == Kept::Present;
        if (!co_await Confirm(T(discardsNew ? "athlete_dev_nickname_overwrite_discard_confirm"
                                            : "athlete_dev_nickname_overwrite_overwrite_confirm")))
            co_return;
        // Sent for both choices, with true to discard the new nickname and false to let it replace
        // the old one.
        co_await Job(HttpRequest::Grow::TeamPlayerSynonymSetRequest::Create(mBuilder->mPlayerDetail->uniq_id, discardsNew));
        // Comes after the awaited request, and only for an overwrite; a discard passes without
        // this cue.
        if (!discardsNew) Sound::PalvoSound::Play(kSounds, kOverwrittenCue);
        // The scene closes through the callback of this message, so the user gets to read the
        // outcome first.
        QuickDialog(
            T(discardsNew ? "athlete_dev_nickname_overwrite_discard_result" : "athlete_dev_nickname_overwrite_overwrite_result"),
            bind(this, &Scene::Close));
    }
};

// With back, menu and footer switched off, the way on from this view is one of the two buttons,
// each of which leads to a decision.
SCREEN("Prefabs/AthleteDevelopment/nickname_overwrite", .top = Header::NoTop, .footer = false, .menu = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::Overwrite
