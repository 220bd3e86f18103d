/*
 * Hangs cards and hand shapes on nodes of a scene's actors and shows at most one card, and one
 * shape per hand, at a time. The constructors make the models in advance, show() only switches
 * them on and off, and the destructors destroy what was made. As show() works from the given time
 * alone, without memory of earlier calls, that time may also jump or run backwards.
 */
#include "match/cutscene/SceneProps.h"

#include "engine/Log.h"
#include "engine/space/Model.h"
#include "framework/ab/Manager.h"
#include "ui/AbName.h"

Node* InstantiateSceneProp(const String& bundle, Node* parent, const char* what) {
    if (auto model = RORUR::Ab::Manager::LoadAsset<engine::Model>(bundle)) return model->Instantiate(parent);
    logWarning("MEventScenePlayer::LoadScene : ", what, " Model [", bundle, "] Load Failed!");
    return nullptr;
}

SceneCards::SceneCards(const std::array<CARD_INFO, 2>& cards, Node& hand) {
    for (auto& card : cards) {
        if (card.card_type == CARD_TYPE::NONE) break;  // without a first card, there is no second one
        bool isRed = card.card_type == CARD_TYPE::RED;
        if (!isRed && card.card_type != CARD_TYPE::YERROW) {
            logWarning("MEventScenePlayer::LoadScene : Card Type [", int(card.card_type), "] Undefined!");
            continue;
        }
        Node* model = InstantiateSceneProp(isRed ? kRed : kYellow, &hand, "Card");
        if (model) m_cards.push_back({model, card.visible_timing});
    }
    show(-1);  // before the first one appears
}

SceneCards::~SceneCards() {
    for (auto& card : m_cards)
        if (card.card_model_obj) card.card_model_obj->DestroyNow();
}

void SceneCards::show(float time) {
    const CardObject* shown = nullptr;
    // The search goes on after a hit, so the last due card in the list wins, whatever the times
    // are. With cards at 2 and 5, time 3 shows the first and time 6 the second.
    for (auto& card : m_cards)
        if (card.appear_time <= time) shown = &card;
    for (auto& card : m_cards) card.card_model_obj->SetActive(&card == shown);
}

SceneHand::SceneHand(const std::vector<HAND_INFO>& shapes, HAND_SIDE side, Node& bone) {
    // There is a hand for each level of detail, of which one is seen. Gloved hands have another name, and so are not found.
    auto own =
        std::ranges::find_if(bone.children(), [](auto& part) { return part->active() && part->name().contains("_hand_LOD"); });
    // Both lists stay empty then, so show() and the destructor change nothing.
    if (own == bone.children().end()) return;
    mModels[0] = *own;

    for (auto& info : shapes) {
        if (info.hand_side != side) continue;
        Handle<Node>& model = mModels[size_t(info.hand_shape)];
        if (!model) {
            model = InstantiateSceneProp(
                AbName::Match::MatchEventSceneHandModelPrefab(int(info.hand_shape), int(side)), &bone, "Hand");
            // A shape without a model isn't listed, so show() keeps the shape before it instead of
            // leaving the arm without a hand.
            if (!model) continue;
            // The model gets the skin of the player's own hand, in a list of its own.
            for (auto* renderer : model->GetComponentsInChildren<MeshRenderer>(Node::kWithInactive))
                renderer->materials = mModels[0]->GetComponent<MeshRenderer>()->materials.copy();
            model->SetActive(false);
        }
        mShapes.push_back(info);
    }
}

SceneHand::~SceneHand() {
    if (mModels[0]) mModels[0]->SetActive(true);
    // Starts at 1, since slot 0 is the player's own hand and must outlive this object.
    for (size_t shape = 1; shape < mModels.size(); ++shape)
        if (mModels[shape]) mModels[shape]->DestroyNow();
}

void SceneHand::show(float time) {
    const HAND_INFO* latest = nullptr;
    // The list needn't be sorted: the latest start that has passed wins, and among equal ones the
    // first listed.
    for (auto& info : mShapes)
        if (info.st_timing <= time && (!latest || info.st_timing > latest->st_timing)) latest = &info;
    size_t shown = latest ? size_t(latest->hand_shape) : 0;
    for (size_t shape = 0; shape < mModels.size(); ++shape)
        if (mModels[shape]) mModels[shape]->SetActive(shape == shown);
}
