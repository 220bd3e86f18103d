// Captain, kickers, and who gains more experience: a player is dragged from the pitch onto his role, or chosen from a list.
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/squad/DisplayModes.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/PitchView.h"
#include "shell/skit/PointFor.h"
#include "widgets/pitch/FormationEyeCatch.h"

namespace Palvo::Scenes::Role {
namespace {

using namespace HttpRequest;
using namespace Strategy;
using namespace engine::kit;
using Organization::Field, Organization::FormationEyeCatch;
using PALVO::Server::Define::GameDef;

// In the order of a deck's "rolls".
constexpr const char* kRoles[] = {"role_captain", "role_fk", "role_ck", "role_pk", "role_exp"};
constexpr int kCount = int(std::size(kRoles));
constexpr int kCaptain = 0, kExpUp = 4;

// A role, and the player who has it.
struct IconSet : Component, OwnLook {
    ELEMENT(Label, mNameTxt);
    ELEMENT(Field::Icon, mIcon);

    // While a player is dragged: whether he may have this role, and whether he is held over it.
    void Mark(bool isOpen, bool isAimedAt) {
        node().GetComponent<Image>()->SetColor(isAimedAt ? kGold : kWhite);
        node().GetComponent<GroupAlpha>()->SetAlpha(isOpen ? 1 : .3f);
    }
    void Dress() override;
};

struct View : PitchView {
    ELEMENT(Node, mCapAbilityGo);
    ELEMENT(Label, mCapAbilityTxt, text("organization_top_role_cap_ability"));
    ELEMENT(IconSet[kCount], mIconSets);
    ELEMENT(FormationEyeCatch, mCaptainEyeCatch);
    void Dress() override;
};

class Scene : public DeckScreen<Builder, View> {
    // A national team lacks the last role, that of who gains more experience.
    int roleCount() const {
        bool isNational = RulesOf(model()->mDisplayMode).squad == OrganizationTop::Squad::National;
        return isNational ? kCount - 1 : kCount;
    }

    void Show() override {
        mView->mTitleTxt->SetText(T("organization_top_role_set"));
        mView->mExplanationText->SetText(T("role_explanation"));
        mView->mField->mIconLongPress = mView->mField->mIconClick = bind(this, &Scene::IconClick);
        mView->mField->mIconDrag = bind(this, &Scene::IconDrag);
        mView->mSwitchBtnPi->onClick = bind(this, [this] {
            mView->mField->SwitchDisplay();
            SetRole();
        });
        for (int role = 0; role < kCount; ++role) {
            IconSet& slot = *mView->mIconSets[role];
            slot.SetActive(role < roleCount());
            slot.mNameTxt->SetText(T(kRoles[role]));
            slot.mIcon->mOnLongPress = slot.mIcon->mOnClick = bind(this, [this, &slot] { IconClick(*slot.mIcon); });
            EventListener::Get(slot.node()).mOnClick = bind(this, [this, role] { ChangePlayerList(role + 1); });
        }

        constexpr bool kIconsFallIn = true;
        RefleshView(kIconsFallIn);

        // Whoever comes back from the details of a player finds him selected.
        auto last = std::exchange(mBuilder->mLastSelectPlayerDetail, nullptr);
        if (last) mView->mField->SelectPlayer(last);

        Explain(bind(this, &Scene::OnCLRequest));
    }

    void RefleshView(bool iconsFall = false) {
        mView->mField->UpdatePosition(deck(), model(), {.isNoReactWhenEmpty = true, .drops = iconsFall});
        SetRole();
        SetCaptainAbilityEyeCatch();
    }

    void SetRole() {
        for (int role = 0; role < roleCount(); ++role)
            ShowInSlot(*mView->mIconSets[role]->mIcon, *model(), deck()->rolls.get(role), mView->mField->displayMode());
    }

    // A sign stays at the captain for as long as his ability helps somebody in the deck. While he is on the pitch, a banner tells
    // of the ability as well: when the screen opens, and again for each new captain.
    void SetCaptainAbilityEyeCatch() {
        auto captain = model()->GetDetailData(deck()->rolls.get(kCaptain));
        auto ability = captain ? ExtGetValidCaptainAbilityBase(captain) : nullptr;
        bool helpsSomebody = FormationEyeCatch::IsExistAbilityTgt(ability, deck());
        mView->mCapAbilityGo->SetActive(helpsSomebody);

        bool isActive = ExtIsActiveCaptainAbility(deck(), model()->ShownCards());  // he has one, and is on the pitch
        int64_t announced = isActive ? captain->uniq_id : 0;
        bool isNew = announced != mCapUId;
        mCapUId = announced;
        if (!isActive) mView->mCaptainEyeCatch->PlayAwayAnim();
        else if (isNew) mView->mCaptainEyeCatch->SetupAbility(ability, deck());
    }

    // Who doesn't want to drag chooses from a list: a tap on the name of a role opens it. Roles count from 1.
    void ChangePlayerList(int roleIdx) {
        auto list = New<OrganizationPlayerList::Builder>();
        list->mModel = model();
        list->mMode = OrganizationPlayerList::Mode::StamenFrmRole;
        list->mRoleIdx = roleIdx;
        list->ChangeScene();
    }

    void IconClick(Field::Icon& icon) {
        if (icon.IsEmpty()) return;
        mBuilder->mLastSelectPlayerDetail = icon.GetDetailData();
        OpenPlayer(icon.GetDetailData());
    }

    // A player on the bench can only get the last role.
    void IconDrag(Field::Icon& icon, Field::DragState state) {
        bool isDropped = state == Field::DragState::End;  // then no role is marked any more
        for (int role = 0; role < roleCount(); ++role) {
            IconSet& slot = *mView->mIconSets[role];
            bool isOpen = role == kExpUp || !ExtIsBench_PosIdx(icon.GetDetailData());
            bool isAimedAt = isOpen && LiesOver(icon.node(), slot.node());
            slot.Mark(isOpen || isDropped, isAimedAt && !isDropped);
            if (isAimedAt && isDropped) OnRequestRollSet(role, icon.GetDetailData()->uniq_id);
        }
    }

    void OnRequestRollSet(int role, int64_t uid) {
        using Request = Team::TeamRollSetRequest;
        Array<int64_t> roles(0);
        for (int i = 0; i < roleCount(); ++i) roles.add(i == role ? uid : deck()->rolls.get(i));
        auto call =
            New<Request>(Request::Fields{.deck_idx = deck()->deck_idx, .r_ids = roles, .pre_scene = mBuilder->mPreSceneNum});

        // Once the server has agreed, the player drops into the slot, and then the page shows the new roles.
        Callback<> refresh = bind(this, [this] { RefleshView(); });
        Callback<> dropIn = bind(this, [this, role, refresh] { DropIntoSlot(*mView->mIconSets[role]->mIcon, refresh); });
        Send({call, dropIn});
    }

    void OnCLRequest(Palvo::Base::Drama::Director& director, int request) {
        bool isKnown = request == GameDef::SKIT_CL_FLAG_ROLL_EXPPLUS || request == GameDef::SKIT_CL_FLAG_TEAM_ROLL_EXP_UP;
        if (!isKnown) Palvo::Base::Drama::LogUnknownRequest(request, "役割設定では");
        Palvo::Base::Drama::PointFor(director, isKnown ? mView->mIconSets[kExpUp].node() : nullptr);
    }

    int64_t mCapUId = 0;  // the captain whose banner was shown
};

// ---- Looks

void IconSet::Dress() {
    column(card(node()), {.top = 6, .bottom = 10, .x = 6}, 4).AddComponent<GroupAlpha>();
    room(node(), {.width = 130, .height = 156, .minHeight = 156, .growX = 1, .growY = 0});
    say(mNameTxt, 20, kAccent);
    room(*mNameTxt.node(), {.height = 30, .minHeight = 30});
    plate(*mIcon.node(), kTrough);
    room(*mIcon.node(), {.width = Field::Icon::kSize.x, .height = Field::Icon::kSize.y, .minHeight = 60});
}

void View::Dress() {
    Node& all = DressTop();
    Node& slots = row(box(all), {}, 8);
    for (auto& slot : mIconSets) put(slots, slot);

    // The sign hangs from the captain's card.
    put(*mIconSets[kCaptain].node(), mCapAbilityGo);
    mCapAbilityGo->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    Node& sign = dock(*mCapAbilityGo.node(), {.5f, 0}, {0, -16});
    plate(sign, kNavy, 12);
    put(row(sign, {.x = 10, .y = 4}), mCapAbilityTxt);
    say(mCapAbilityTxt, 16, kGold);

    DressPitch(all);
    buttonRow(all, {&mSwitchBtnPi});
    BringToFront({&mCaptainEyeCatch});
}

SCREEN("Prefabs/Organization/organization_role_setting", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::Role
