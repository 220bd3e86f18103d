// The key men of attack and defence: a player is dragged onto a post, from one post to the other, or off it.
#include "api/Deck.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "scenes/strategy/DeckScreen.h"
#include "scenes/strategy/PitchView.h"
#include "ui/Afterimage.h"
#include "widgets/pitch/FormationEyeCatch.h"

namespace Palvo::Scenes::Keyman {
namespace {

using namespace HttpRequest;
using namespace Strategy;
using namespace engine::kit;
using HttpRequest::Common::KeymanMindInfo;
using Organization::Field, Organization::FormationEyeCatch;

// In the order of a deck's "key_mans".
constexpr struct {
    const char* name;
    Field::Icon::Mark mark;
    Color color;
} kPosts[] = {
    {"keyman_setting_offence", Field::Icon::OffenceKeyman, kBad},
    {"keyman_setting_defence", Field::Icon::DefenceKeyman, kAccent},
};
constexpr int kCount = int(std::size(kPosts));

int typeOfPost(int post) { return post + 1; }  // requests and abilities count the posts from 1

struct KeymanPanel : Component, OwnLook {
    ELEMENT(Label, mNameTxt);
    ELEMENT(Field::Icon, mIcon);
    ELEMENT(Label, mEffectTitle, text("keyman_setting_effect_title"));
    ELEMENT(Label[4], mEffectInfo);
    ELEMENT(Label, mNoEffectTxt, text("keyman_setting_no_effect"));
    ELEMENT(Label, mKeymanAbilityTxt, text("keyman_setting_ability_tag"));

    void SetEffectInfo(const Field::Card& player, int post) {
        auto row = player ? ExtGetKeymanInfoBase(player, post) : nullptr;  // asks by the post, not by typeOfPost()
        auto effects = row ? row->mind_list.where([](auto& effect) { return effect->val != 0; }) : Array<Ref<KeymanMindInfo>>();
        FillSlots(mEffectInfo, effects, [](Label& line, KeymanMindInfo& effect) {
            bool isMoreOften = effect.val > 0;
            line.SetText(Format::text("{0} {1}", isMoreOften ? "▲" : "▼", effect.name));
            line.SetColor(isMoreOften ? kGood : kBad);
        });
        mNoEffectTxt->SetActive(!player);  // tells that nobody holds the post
    }

    void SetAimedAt(bool isAimedAt) { node().GetComponent<Image>()->SetColor(isAimedAt ? kRare : kWhite); }
    void Dress() override;
};

struct View : PitchView {
    ELEMENT(KeymanPanel[kCount], mKeyman);
    ELEMENT(FormationEyeCatch[kCount], mKeymanEyeCatch);  // banners that tell the abilities of the key men
    ELEMENT(Field::Icon, mHeldIcon);                      // a key man on his way, over panels and pitch
    void Dress() override;
};

class Scene : public DeckScreen<Builder, View> {
    int64_t KeymanOf(int post) const { return deck()->key_mans.get(post); }

    void Show() override {
        mView->mTitleTxt->SetText(T("organization_top_keyman_set"));
        mView->mExplanationText->SetText(T("keyman_setting_explanation"));
        mView->mField->mIconLongPress = mView->mField->mIconClick =
            bind(this, [this](Field::Icon& icon) { OpenPlayer(icon.GetDetailData()); });
        mView->mField->mIconDrag = bind(this, &Scene::IconDrag);
        mView->mSwitchBtnPi->onClick = bind(this, [this] {
            mView->mField->SwitchDisplay();
            RefleshView();
        });
        for (int post = 0; post < kCount; ++post) {
            KeymanPanel& panel = *mView->mKeyman[post];
            panel.mNameTxt->SetText(T(kPosts[post].name));
            panel.mNameTxt->SetColor(kPosts[post].color);
            panel.mIcon->mOnLongPress = panel.mIcon->mOnClick =
                bind(this, [this, &panel] { OpenPlayer(panel.mIcon->GetDetailData()); });
            EventListener::Get(panel.mIcon->node()).mOnDrag =
                bind(this, [this, post](Field::DragState state, PointerEvent& event) { KeymanDrag(post, state, event); });
        }

        constexpr bool kIconsFallIn = true;
        RefleshView(kIconsFallIn);
        Explain();
    }

    void RefleshView(bool iconsFall = false) {
        // A key man who was dragged away fades out where he was let go.
        DaskExtensions::LeaveAfterimage({mView->mHeldIcon.node()});
        mView->mHeldIcon->SetActive(false);

        mView->mField->UpdatePosition(deck(), model(), {.bench = false, .isNoReactWhenEmpty = true, .drops = iconsFall});
        for (int post = 0; post < kCount; ++post) SetKeyman(post);
        for (auto& panel : mView->mKeyman) panel->mIcon->SetEnableDraw(true);  // a drag has dimmed one
        FrameKeymen();
    }

    // Frames the key men on the pitch in the colours of their posts. While somebody is dragged, they have no frames.
    void FrameKeymen(bool isShown = true) {
        for (auto* icon : mView->mField->Starters()) {
            int post = deck()->key_mans.indexOf(icon->GetDetailData()->uniq_id);
            if (isShown && post >= 0) icon->SetCursor(true, kPosts[post].color);
            else icon->SetCursor(false);
        }
    }

    void SetKeyman(int post) {
        KeymanPanel& panel = *mView->mKeyman[post];
        auto player = model()->GetDetailData(KeymanOf(post));
        ShowInSlot(*panel.mIcon, *model(), KeymanOf(post), mView->mField->displayMode());
        for (auto* icon : mView->mField->Starters())
            icon->SetMark(kPosts[post].mark, icon->GetDetailData()->uniq_id == KeymanOf(post));
        panel.SetEffectInfo(player, post);
        panel.mKeymanAbilityTxt->SetActive(player && abilityOf(player, post));
        Announce(post, player);
    }

    // Lets the banner tell the key man's ability, once for each new key man. If he has none that works, the banner leaves.
    void Announce(int post, const Field::Card& player) {
        FormationEyeCatch& banner = *mView->mKeymanEyeCatch[post];
        bool isActive = ExtIsActiveKeymanAbility(deck(), model()->ShownCards(), typeOfPost(post));
        auto ability = isActive ? abilityOf(player, post, kUnlockedOnly) : nullptr;
        if (!ability) {
            mAnnounced[post] = kNobody;
            return banner.PlayAwayAnim();
        }

        int64_t announcedBefore = std::exchange(mAnnounced[post], KeymanOf(post));
        Callback<> nothingAfterwards;
        if (KeymanOf(post) != announcedBefore) banner.SetupAbility(ability, deck(), nothingAfterwards, player);
    }

    static constexpr bool kUnlockedOnly = true;
    // The player's ability for this post, if it suits the deck's tactics and reaches somebody.
    AbilityRow abilityOf(const Field::Card& player, int post, bool unlockedOnly = false) const {
        for (auto& ability : player->abis) {
            auto row = GetAbilityBase(ability);
            if (!row || !ExtIsKeymanAbility(ability, typeOfPost(post)) || (unlockedOnly && !IsUnlocked(ability))) continue;
            if (row->tgt_tactics == deck()->tactics_id && FormationEyeCatch::IsExistAbilityTgt(row, deck())) return row;
        }
        return nullptr;
    }

    // ---- Dragging

    // Marks the post over which somebody is held, and returns it; -1 when there is none.
    int Aim(const Node& held, Field::DragState state) {
        int aimed = -1;
        for (int post = 0; post < kCount; ++post) {
            if (LiesOver(held, mView->mKeyman[post]->node())) aimed = post;
            mView->mKeyman[post]->SetAimedAt(aimed == post && state != Field::DragState::End);
        }
        return aimed;
    }

    void IconDrag(Field::Icon& icon, Field::DragState state) {
        int post = Aim(icon.node(), state);
        if (state != Field::DragState::End) return;
        FrameKeymen();  // the pitch has taken all frames away for the drag
        if (post >= 0) OnRequestKeymanSet(post, icon.GetDetailData());
    }

    void KeymanDrag(int from, Field::DragState state, PointerEvent& event) {
        Field::Icon& held = *mView->mHeldIcon;
        Field::Icon& home = *mView->mKeyman[from]->mIcon;
        if (home.IsEmpty()) return;
        if (state == Field::DragState::Begin) ShowInSlot(held, *model(), KeymanOf(from), mView->mField->displayMode());

        // A second icon of the key man follows the finger.
        Node& view = mView->node();
        Vec2 finger = (view.world().inverse() * Vec3(event.position)).xy();
        held.node().SetAnchoredPosition(finger - view.rect().center());

        int to = Aim(held.node(), state);
        bool ends = state == Field::DragState::End;
        bool changes = ends && to != from;

        // He is seen in one of the two places. If he gets another post, or none, the second icon stays where it was let go until the
        // server has replied.
        bool isAway = !ends || changes;
        held.SetActive(isAway);
        home.SetEnableDraw(!isAway);
        FrameKeymen(ends);
        if (!changes) return;

        if (to >= 0) OnRequestKeymanSet(to, home.GetDetailData());
        else OnRequestKeyManReset(from);
    }

    void OnRequestKeymanSet(int post, const Field::Card& player) {
        using Request = Team::TeamKeyManSetRequest;
        auto request = New<Request>(Request::Fields{.deck_idx = deck()->deck_idx,
            .type = typeOfPost(post),
            .pos_idx = player->pos_idx,
            .pre_scene = mBuilder->mPreSceneNum});
        Callback<> dropIntoPost = bind(this, [this, post] { DropInto(*mView->mKeyman[post]->mIcon); });
        Send({.call = request, .done = dropIntoPost, .eventId = mBuilder->mEventId});
    }

    void OnRequestKeyManReset(int post) {
        using Request = Team::TeamKeyManResetRequest;
        auto request = New<Request>(
            Request::Fields{.deck_idx = deck()->deck_idx, .type = typeOfPost(post), .pre_scene = mBuilder->mPreSceneNum});
        Callback<> dropOntoPitch = bind(this, [this, uid = KeymanOf(post)] {
            if (auto* icon = mView->mField->GetIcon(uid)) DropInto(*icon);
            else RefleshView();
        });
        Send({.call = request, .done = dropOntoPitch, .eventId = mBuilder->mEventId});
    }

    void DropInto(Field::Icon& icon) {
        DropIntoSlot(icon, bind(this, [this] { RefleshView(); }));
    }

    static constexpr int64_t kNobody = 0;
    int64_t mAnnounced[kCount] = {};  // the key men whose banners were shown, or kNobody
};

// ---- Looks

void KeymanPanel::Dress() {
    column(card(node()), {.x = 10, .y = 8}, 2);
    room(node(), {.width = 300, .height = 200, .minHeight = 200, .growX = 1, .growY = 0});
    say(mNameTxt, 24, kInk, kLeft);

    Node& middle = row(box(node()), {}, 8);
    put(middle, mIcon);
    room(middle, {.height = 120});
    plate(*mIcon.node(), kTrough);
    sized(mIcon, Field::Icon::kSize.x, Field::Icon::kSize.y);

    Node& effects = column(box(middle), {}, 0);
    put(effects, mEffectTitle, mNoEffectTxt);
    room(effects, {.width = 180, .growX = 1});
    say(mEffectTitle, 17, kFaint, kLeft);
    say(mNoEffectTxt, 20, kOff, kLeft);
    for (auto& line : mEffectInfo) {
        put(effects, line);
        say(line, 20, kInk, kLeft);
    }

    mKeymanAbilityTxt.node()->SetSiblingIndex(node().childCount() - 1);
    say(mKeymanAbilityTxt, 20, kBonus);
}

void View::Dress() {
    Node& all = DressTop();
    put(row(box(all)), mKeyman[0], mKeyman[1]);
    DressPitch(all);
    buttonRow(all, {&mSwitchBtnPi});
    BringToFront({&mKeymanEyeCatch[0], &mKeymanEyeCatch[1], &mHeldIcon});
    mKeymanEyeCatch[1].node()->SetAnchoredPosition({0, -120});  // below the banner of the other key man
    pin(*mHeldIcon.node(), {.5f, .5f}, Field::Icon::kSize);
    hide(mHeldIcon);
}

SCREEN("Prefabs/Organization/organization_keyman_setting", .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::Keyman
