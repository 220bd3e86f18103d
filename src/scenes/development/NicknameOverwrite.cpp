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
constexpr int kOverwritten = 30;

struct NicknameInfo : Component {
    ELEMENT(Label, mTtlTxt, heading);
    ELEMENT(Shared::NicknameIcon, mIcon, large);
    ELEMENT(Button, mBtn, span(1));

    void Set(int id, const String& title, const String& label, const Callback<>& click) {
        mTtlTxt->SetText(title);
        mIcon->UpdateContents(id);
        mBtn->SetText(label);
        mBtn->onClick = click;
    }

    void MarkAsNew() {
        using namespace engine::kit;
        paint(node(), kCream, {.radius = kRound, .border = 4, .borderColor = kGold});
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("athlete_dev_top_nickname"));
    ELEMENT(PlayerInfo, mPlayerInfo, top);
    ELEMENT(Label, mMsgTxt, text("athlete_dev_nickname_overwrite_msg"));
    ELEMENT(NicknameInfo[2], mNicknameInfos);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        SetDevelopmentBg(*this);
        AddJobLoadSe(kSounds);
    }

    void Show() override {
        auto& learnt = *mBuilder->mResponseCache;
        mView->mPlayerInfo->Set(mBuilder->mPlayerDetail);
        mView->mNicknameInfos[0]->Set(learnt.result_synonym_id, T("athlete_dev_nickname_overwrite_ttl_new"),
            T("athlete_dev_nickname_overwrite_btn_discard"), bind(this, [this] { Settle(true); }));
        mView->mNicknameInfos[0]->MarkAsNew();
        mView->mNicknameInfos[1]->Set(learnt.synonym_id, T("athlete_dev_nickname_overwrite_ttl_existing"),
            T("athlete_dev_nickname_overwrite_btn_overwrite"), bind(this, [this] { Settle(false); }));
    }

    Routine Settle(bool discards) {
        if (!co_await Confirm(T(discards ? "athlete_dev_nickname_overwrite_discard_confirm"
                                         : "athlete_dev_nickname_overwrite_overwrite_confirm")))
            co_return;
        co_await Job(HttpRequest::Grow::TeamPlayerSynonymSetRequest::Create(mBuilder->mPlayerDetail->uniq_id, discards));
        if (!discards) Sound::PalvoSound::Play(kSounds, kOverwritten);
        QuickDialog(
            T(discards ? "athlete_dev_nickname_overwrite_discard_result" : "athlete_dev_nickname_overwrite_overwrite_result"),
            bind(this, &Scene::Close));
    }
};

SCREEN("Prefabs/AthleteDevelopment/nickname_overwrite", .top = Header::NoTop, .footer = false, .menu = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::Overwrite
