// Good news within a skit: a better league, or a player who has burst out.
#include "api/Skit.h"
#include "model/open/Skit.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::Drama {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, triumph);
    ELEMENT(Label, mTxtWithIcon);
    ELEMENT(Nested<Button>, mBtnClosePi, text("dialog_close"), wayOut);
};

// Shared by both notices below. Builder has to offer mSkitDialog and mClosedCb, and since the base
// class depends on it, inherited members are reached through `this`.
template <class Builder>
class Notice : public Screen<Builder, View> {
protected:
    // Drops empty lines before joining: "A", "" and "B" become two lines without a gap. The dialog
    // is read unchecked, so mSkitDialog must be set before the scene opens.
    void Say(const String& title) {
        this->mView->mTitleTxt->SetText(title);
        auto lines = this->mBuilder->mSkitDialog->msg_list.where([](auto& line) { return !line.empty(); });
        this->mView->mTxtWithIcon->SetText(String::join("\n", lines));
        this->mView->mBtnClosePi->onClick = bind(this, &Notice::Close);
    }
    void OnBack2PreviousScene() override { this->CloseWith(this->kNoResult, this->mBuilder->mClosedCb); }
};

}  // namespace

namespace LeagueRankUp {
namespace {
// Builder is looked up in the namespace around it, so each notice gets its own type though the
// name is the same.
class Scene : public Notice<Builder> {
    void Show() override { Say(T("drama_rankup_title")); }
};
SCREEN("Prefabs/Drama/win_drama_league_promotion")
}  // namespace
}  // namespace LeagueRankUp

namespace SkillBurst {
namespace {
class Scene : public Notice<Builder> {
    void Show() override {
        Say(T("drama_burst_title"));
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_DIALOG);
    }
    // Lets this notice close without a tap on its button. LeagueRankUp keeps the behaviour of the
    // base class.
    bool AutoTapSet() override {
        Close();
        return true;
    }
};
SCREEN("Prefabs/Drama/win_drama_ability_explosion")
}  // namespace
}  // namespace SkillBurst

}  // namespace Palvo::Scenes::Drama
