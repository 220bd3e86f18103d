#pragma once

#include "engine/Node.h"
#include "matchcore/SceneActors.h"

// What the actors of an event scene carry while it plays. The models disappear with the object that shows them.

// The cards that the referee shows, one after the other.
class SceneCards {
public:
    static constexpr const char *kRed = "ch_cmn_card_00.prefab", *kYellow = "ch_cmn_card_01.prefab";

    SceneCards(const std::array<CARD_INFO, 2>& cards, Node& hand);
    SceneCards(const SceneCards&) = delete;
    ~SceneCards();
    void show(float time);

private:
    struct CardObject {
        Handle<Node> card_model_obj;
        float appear_time = 0;
    };
    std::vector<CardObject> m_cards;
};

// The shapes that one hand takes. A gloved hand keeps its own.
class SceneHand {
public:
    SceneHand(const std::vector<HAND_INFO>& shapes, HAND_SIDE side, Node& bone);
    SceneHand(const SceneHand&) = delete;
    ~SceneHand();
    void show(float time);

private:
    std::vector<HAND_INFO> mShapes;
    std::array<Handle<Node>, kHandShapes> mModels;  // the first is the hand that the player has anyway
};

// Returns nullptr when the model isn't loaded, and warns that there is no `what`.
Node* InstantiateSceneProp(const String& bundle, Node* parent, const char* what);
