#include "scenes/organization/EyeCatches.h"

#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Pointer.h"
#include "model/Context.h"
#include "model/ext/Cards.h"
#include "model/ext/Lanes.h"
#include "model/ext/Policy.h"
#include "widgets/pitch/Field.h"

#include <algorithm>

WIDGET(Palvo::Scenes::OrganizationTop::EyeCatches)

namespace Palvo::Scenes::OrganizationTop {

using namespace HttpRequest;
using namespace Organization;
using PALVO::Server::Define::GameDef;

static constexpr int kAtOnce = 7;            // banners that are seen at the same time
static constexpr float kScale = .78f;        // of the size that a banner has by itself
static constexpr float kStep = 92;           // from one banner to the next below it
static constexpr float kDismissDelay = .1f;  // seconds from a touch until the banners leave

static Array<int64_t> idsOf(const Array<AbilityRow>& abilities) {
    return abilities.map([](auto& ability) { return int64_t(ability->ability_id); });
}

void EyeCatches::Attach(const Ref<LineUp>& lineUp, Field& field) {
    mLineUp = lineUp;
    mField = &field;
    ResetEyeCatchIds();
}

void EyeCatches::ResetEyeCatchIds() {
    for (Ids& told : mTold) told = {};
    Context::SetFormationComboId(0);  // the banner of the combo keeps there what it told last
}

// ---- What there is to tell

void EyeCatches::SetEyeCatches(const DeckInfo::Contents& contents) {
    auto deck = mLineUp->deck();
    auto cards = mLineUp->cards();

    // The policy is told again when it gives the players more abilities than before, or fewer. So this number stands for an id.
    auto granted = IsPolicyAbility(deck, cards, contents.combo);
    int64_t abilities = granted.playerAbilityBaseList.size();
    announce(Policy, granted ? Ids{abilities} : Ids(), [granted](Banner& banner) { banner.SetupSummary(granted); });
    setCombo(contents);
    setCaptain(cards);
    SetLaneEyeCatchAndBuffEffect(cards);
    SetAreaEyeCatch();
    setKeyman(Keyman, GameDef::TEAM_KEY_MAN_TYPE_OFFENCE, cards);
    setKeyman(DefKeyman, GameDef::TEAM_KEY_MAN_TYPE_DEFENCE, cards);

    auto bandiera = ExtExtractBanderiaInfo(cards);
    auto bandieraIds = idsOf(bandiera.bandieraLists.map([](auto& one) { return one.bandieraBase; }));
    if (bandiera) announce(Bandiera, bandieraIds, [bandiera](Banner& banner) { banner.SetupBandiera(bandiera); });
    else withdraw(Bandiera);  // announce() would forget the last ones, and so tell them again when they come back

    auto joined = ExtExtractCombinationInfo(cards.where([](auto& card) { return ExtIsField_PosIdx(card); }), deck->tactics_id);
    announce(Combination, idsOf(joined.playerAbilityBaseList),
        [this, joined](Banner& banner) { banner.SetupSummary(joined, bind(mField.get(), &Field::PlayCombinations)); });
}

// The banner knows itself whether one's own combo is news.
void EyeCatches::setCombo(const DeckInfo::Contents& contents) {
    auto combo = contents.combo;

    // The window that explains the team's worth reads the combo in the deck.
    if (mLineUp->isOwn()) mLineUp->deck()->formation_combo_id = combo ? combo->combo_id : 0;

    if (!combo) {
        mBanners[Combo]->Setup(nullptr, 0);  // forgets the last combo, which is news again when it comes back
        return withdraw(Combo);
    }
    RegisterEyeCatch(Combo, [combo, level = contents.comboLv, isOpponent = mLineUp->rules().has(Opponent)](Banner& banner) {
        if (isOpponent) banner.SetupEnemy(combo, level);
        else banner.Setup(combo, level);
    });
}

void EyeCatches::setCaptain(const LineUp::Cards& cards) {
    auto deck = mLineUp->deck();
    auto captain = ExtIsActiveCaptainAbility(deck, cards) ? ExtGetCaptainDetailData(deck, cards) : nullptr;
    announce(Captain, captain ? Ids{captain->uniq_id} : Ids(), [deck, captain](Banner& banner) {
        Callback<> nothingAfterwards;
        banner.SetupAbility(ExtGetValidCaptainAbilityBase(captain), deck, nothingAfterwards, captain);
    });
}

void EyeCatches::setKeyman(int kind, int keymanType, const LineUp::Cards& cards) {
    auto deck = mLineUp->deck();
    auto keyman = ExtIsActiveKeymanAbility(deck, cards, keymanType) ? ExtGetKeymanDetailData(deck, cards, keymanType) : nullptr;
    auto ability = keyman ? ExtGetValidKeymanAbilityBase(keyman, keymanType) : nullptr;
    bool counts = ability && ability->tgt_tactics == deck->tactics_id && Banner::IsExistAbilityTgt(ability, deck, keyman);
    announce(kind, counts ? Ids{keyman->uniq_id} : Ids(), [ability, deck, keyman](Banner& banner) {
        Callback<> nothingAfterwards;
        banner.SetupAbility(ability, deck, nothingAfterwards, keyman);
    });
}

// New zones light up when the banner has gone. If they are the same as before, they go on shining where the players stand now.
void EyeCatches::SetAreaEyeCatch() {
    auto area = mField->SetArea();  // what there would be to see; nothing lights up yet
    Ids told = idsOf(area.playerAbilityBaseList);
    for (int zone : area.areaTypeList) told.add(-1 - zone);  // below 0, so that no zone is taken for an ability
    std::sort(told.begin(), told.end());

    bool wasLit = mField->AreAreasLit();
    mField->StopAreaAnimation();
    auto setup = [this, area](Banner& banner) { banner.SetupSummary(area, bind(mField.get(), &Field::PlayAreaAnimation)); };
    if (!announce(Area, told, setup) && wasLit) mField->PlayAreaAnimation();
}

// Lights up the lanes, the players who lift others there (in gold), and those whom they lift.
static void light(Field& field, const std::vector<LaneEffectContainer>& effects) {
    auto isOwner = [&](int64_t uid) {
        return std::any_of(effects.begin(), effects.end(), [&](auto& one) { return one.mEffectOwner->uniq_id == uid; });
    };

    Array<int> lanes(0);
    for (auto& effect : effects) {
        if (!lanes.contains(int(effect.lane()))) lanes.add(int(effect.lane()));
        auto lit = effect.mAffectors.copy();  // those who are lifted
        lit.add(effect.mEffectOwner);
        for (auto& card : lit)
            if (auto* icon = field.GetIcon(card->uniq_id)) icon->PlayEffect(FieldPlayerIcon::Lane, isOwner(card->uniq_id));
    }
    field.PlayLanes(lanes);
}

void EyeCatches::SetLaneEyeCatchAndBuffEffect(const LineUp::Cards& cards) {
    auto deck = mLineUp->deck();
    auto effects = ValidLaneEffects(deck, cards);
    Ids told(0);
    for (auto& effect : effects) told.add(effect.mAbilityBase->ability_id);

    // With nothing to tell, this goes on all the same: banners of the deck before may still have to go.
    if (!told.empty() && !isNews(FirstLane, told)) return;

    mTold[FirstLane] = told;
    mField->PlayLanes({});  // none: those that still shine go out
    for (int kind = FirstLane; kind < FirstLane + kLaneBanners; ++kind) withdraw(kind);
    mLaneBannersLeft = told.size();

    Callback<> ended = bind(this, [this] {
        --mLaneBannersLeft;
        // The effects are worked out anew, since players may have changed places while the banners played.
        if (mLaneBannersLeft == 0) light(*mField, ValidLaneEffects(mLineUp->deck(), mLineUp->cards()));
    });
    int kind = FirstLane;  // a banner for each effect: no lane has more than two
    for (auto& effect : effects) {
        RegisterEyeCatch(
            kind, [ability = effect.mAbilityBase, deck, ended](Banner& banner) { banner.SetupAbility(ability, deck, ended); });
        ++kind;
    }
}

// ---- The queue

bool EyeCatches::isNews(int kind, const Ids& told) const {
    return !std::equal(told.begin(), told.end(), mTold[kind].begin(), mTold[kind].end());
}

bool EyeCatches::announce(int kind, const Ids& told, const Setup& setup) {
    bool hasNews = isNews(kind, told);
    mTold[kind] = told;
    if (told.empty()) withdraw(kind);  // also when nothing has been told yet: the banner may be that of the deck before
    else if (hasNews) RegisterEyeCatch(kind, setup);
    return hasNews;
}

void EyeCatches::RegisterEyeCatch(int kind, const Setup& setup) {
    std::erase_if(mWaiting, [&](auto& waiting) { return waiting.first == kind; });
    mWaiting.emplace_back(kind, setup);
}

void EyeCatches::withdraw(int kind) {
    std::erase_if(mWaiting, [&](auto& waiting) { return waiting.first == kind; });
    mBanners[kind]->CancelEndEffectCb();
    mBanners[kind]->PlayAwayAnim();
}

void EyeCatches::OnFrame() {
    PlayEyeCatches();
    SortEyeCatches();
    dismissOnTouch();
}

int EyeCatches::playing() const {
    int count = 0;
    for (int kind = 0; kind < Count; ++kind) count += mBanners[kind]->IsPlaying();
    return count;
}

void EyeCatches::PlayEyeCatches() {
    while (!mWaiting.empty() && playing() < kAtOnce) {
        auto [kind, setup] = mWaiting.front();
        mWaiting.erase(mWaiting.begin());
        setup(*mBanners[kind]);
    }
}

// A banner appears in its place, and moves up when one above it has left.
void EyeCatches::SortEyeCatches() {
    constexpr float kAway = 0;     // the height of a banner that isn't seen
    constexpr float kAbove = 6;    // free space above the first banner
    constexpr float kSpeed = 500;  // units a second
    float step = kSpeed * Clock::deltaTime();
    float place = -kStep / 2 - kAbove;  // where the middle of the next banner belongs

    for (int kind = 0; kind < Count; ++kind) {
        Node& slot = *mBanners[kind]->node().parent();
        if (!mBanners[kind]->IsPlaying()) {
            slot.SetAnchoredPosition({0, kAway});
            continue;
        }

        float before = slot.anchoredPosition().y;
        bool isNew = before == kAway;
        float now = isNew ? place : std::clamp(place, before - step, before + step);
        slot.SetAnchoredPosition({0, now});
        place -= kStep;
    }
}

void EyeCatches::dismissOnTouch() {
    for (auto& touch : Input::touches()) {
        auto point = (node().world().inverse() * Vec3(touch.position)).xy();  // as this node measures it
        bool isInside = node().rect().contains(point);
        if (touch.phase == Touch::Began && isInside) mEyeCatch_MouseUpTimer = Clock::time() + kDismissDelay;
    }
    if (mEyeCatch_MouseUpTimer < 0 || Clock::time() < mEyeCatch_MouseUpTimer) return;

    mEyeCatch_MouseUpTimer = -1;

    // Banners that have only just come stay.
    for (int kind = 0; kind < Count; ++kind)
        if (!mBanners[kind]->hasJustCome()) mBanners[kind]->PlayAwayAnim();
}

void EyeCatches::Dress() {
    using namespace engine::kit;
    for (int kind = 0; kind < Count; ++kind) {
        Node& slot = pin(box(node(), "Slot"), {.5f, 1}, {1, 1});  // a mere point, in which the banner has its middle
        slot.SetLocalScale({kScale, kScale, 1});
        mBanners[kind]->node().SetParent(&slot);
    }
}

}  // namespace Palvo::Scenes::OrganizationTop
