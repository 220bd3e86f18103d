/*
 * Shows a head coach or an assistant in one shared set of parts. PopulateData() and
 * PopulateDataAssist() both start with Begin(), which hides what the other may have left and
 * returns false when there is nobody, so that they stop before reading the manager. Then they fill
 * in their own data: tactics and formation for a head coach, buffs for an assistant.
 */
#include "widgets/SkillPanelManager.h"

#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "engine/T.h"
#include "engine/ui/Kit.h"
#include "engine/ui/Label.h"
#include "model/ClManagerData.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "ui/Afterimage.h"
#include "ui/EventListener.h"
#include "widgets/Icons.h"
#include "widgets/Tag.h"
#include "widgets/TeamInfos.h"
#include "widgets/cards/ManagerDetailShield.h"

WIDGET(SkillPanelManager)

namespace Palvo::Common::UI {

// The manager's card stands on the left, a column of words on the right. The column holds the
// parts for both uses and the words for nobody; Begin() sorts out which of them start out hidden.
void SkillPanelManager::Dress() {
    using namespace engine::kit;
    row(card(node()), {.x = 8, .y = 8}, 8);
    put(node(), mManagerShieldPi);
    room(node(), {.minHeight = 168});
    sized(mManagerShieldPi, 112, 152);

    Node& words = put(column(box(node()), {}, 4, kCenter), mNoItemTxt, mTacticTtlTxt);
    room(words, {.width = 190, .growX = 1});
    put(row(box(words), {}, 12), mTacticIcon, mFormationIconPi);
    sized(mTacticIcon, 72, 72);
    sized(mFormationIconPi, 72, 72);
    put(words, mNameTxt);

    for (auto& slot : mAbilityList) {
        put(words, slot);
        say(slot, 20, kInk);
        slot->SetPlate(kPale);
    }

    say(mTacticTtlTxt, 19, kFaint, kCenter, kRegular);
    say(mNameTxt, 22, kInk);
    mNoItemTxt->SetStyle(text(24, kSoft, kCenter));
}

bool SkillPanelManager::Begin(const Ref<ClManagerData>& manager, const char* noneKey) {
    // exchange() gives the former value, so the first call leaves no afterimage and later ones do.
    // This has to come before the changes below, while the panel still shows its former contents.
    if (std::exchange(mHasBegun, true)) DaskExtensions::LeaveAfterimage({&node()});

    // A manager whose ManagerBase is null counts as nobody too, since the callers read through it
    // without a further check.
    bool isThere = manager && manager->ManagerBase;
    for (auto* part : {&mManagerShieldPi->node(), &mNameTxt->node()}) part->SetActive(isThere);
    for (auto* part : {&mTacticTtlTxt->node(), &mTacticIcon->node(), &mFormationIconPi->node()}) part->SetActive(false);
    for (auto& slot : mAbilityList) slot->SetActive(false);
    mNoItemTxt->SetActive(!isThere);
    if (isThere) engine::kit::card(node());
    else engine::kit::plate(node());
    mNoItemTxt->SetText(T(noneKey));
    return isThere;
}

void SkillPanelManager::PopulateData(const Ref<ClManagerData>& manager) {
    if (!Begin(manager, "manager_contract_no_item_text")) return;
    auto& tactics = manager->ManagerBase->tactics_list;
    mManagerShieldPi->PopulateData(manager);
    mManagerShieldPi->mOnLongPress = {};  // PopulateDataAssist() may have set it
    mTacticIcon->UpdateIcon(tactics);
    mTacticTtlTxt->SetActive(!tactics.empty());
    mFormationIconPi->UpdateContents(manager->FComboBase, manager->ManagerId);
    // Without a formation combo the name is blanked, or that of the former manager would remain.
    mNameTxt->SetText(manager->FComboBase ? manager->FComboBase->name : String(""));
}

void SkillPanelManager::PopulateDataAssist(const Ref<ClManagerData>& manager, bool isBase) {
    if (!Begin(manager, isBase ? "assistant_change_no_setting_ac" : "assistant_change_no_setting")) return;

    constexpr bool kHideBonus = true;
    mManagerShieldPi->PopulateData(manager, ManagerDetailShield::AssistantCoach, kHideBonus);
    mManagerShieldPi->mOnLongPress = unbound([manager] {
        constexpr bool kAsAssistant = true;
        Open::Detail(manager, kAsAssistant);
    });

    mNameTxt->SetText(manager->ManagerBase->ac_eff_name);
    FillSlots(mAbilityList, manager->AssistantBuffList, [](Tag& slot, PlayStyleBuffData& buff) {
        slot.SetText(HttpRequest::GetParamUpString(buff.mType, buff.mValue));
        slot.SetCatchesRays(true);
        // The buff is captured by value, because the tap comes after this reference has gone out
        // of scope.
        EventListener::Get(slot.node()).mOnClick = unbound([buff] {
            auto window = New<Scenes::AthleteDevSkillDetails::Builder>();
            window->mBuffData = buff;
            window->mShowRank = false;
            window->AddScene();
        });
    });
}

}  // namespace Palvo::Common::UI
