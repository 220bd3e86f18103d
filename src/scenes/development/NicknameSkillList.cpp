// Lists the abilities and skills that a nickname can bring.
#include "model/open/Nickname.h"

#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "model/ext/Lookups.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::AthleteDevelopment::Nickname::SkillListDialog {
namespace {

using namespace HttpRequest;

struct Section : Component {
    ELEMENT(Label, mTitleTxt, heading);
    ELEMENT(Template<Label>, mSkillName);

    // The lookup is passed in, so one method serves abilities and skills. rowOf takes an id and
    // must return something that tests as false when nothing is found and otherwise has a name.
    template <class Row>
    void Set(const char* title, const Array<int>& ids, Row rowOf) {
        // A nickname that brings none of this kind leaves out the whole section, heading included.
        SetActive(!ids.empty());
        mTitleTxt->SetText(T(title));
        // Ids that the lookup does not know are skipped. A repeated id gets a line each time.
        // Calling Set again would add clones to those already made.
        for (int id : ids)
            if (auto row = rowOf(id)) mSkillName.Clone()->SetText(T("common_dot_prefix", row->name));
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTtlTxt, text("athlete_dev_nickname_skill_list_ttl"));
    ELEMENT(Section, mAbilities);
    ELEMENT(Section, mSkills);
    ELEMENT(Label, mAttentionTxt, note);
    ELEMENT(Button, mCloseBtn, text("dialog_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        // The position and rate index choose which list is asked for. The reply is stored for
        // Show, which uses it without a null check and so has to run after it has arrived.
        AddJob(Grow::TeamPlayerSynonymAbilitySkillListRequest::Create(mBuilder->mPosId, mBuilder->mRateIdx),
            [this](auto reply) { mResp = reply; });
    }

    void Show() override {
        mView->mAbilities->Set("athlete_dev_nickname_skill_list_lbl_ability", mResp->ability_list, GetAbilityBaseFromId);
        mView->mSkills->Set("athlete_dev_nickname_skill_list_lbl_skill", mResp->skill_list, GetSkill);
        // The note is a text with a place for the trainer's name, which the opener has to supply
        // in the builder.
        mView->mAttentionTxt->SetText(T("athlete_dev_nickname_skill_list_attention_txt", mBuilder->mTrainerName));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    Ref<Grow::TeamPlayerSynonymAbilitySkillListResponse> mResp;
};

SCREEN("Prefabs/AthleteDevelopment/win_nickname_skill_list")

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevelopment::Nickname::SkillListDialog
