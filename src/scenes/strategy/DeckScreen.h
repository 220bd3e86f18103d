#pragma once

#include "model/open/Skit.h"
#include "model/open/Strategy.h"
#include "model/squad/OrganizationModel.h"
#include "shell/scene/Screen.h"

namespace Palvo::Scenes::Organization {
class EvalRader;
}

// What the screens that change the active deck have in common.
namespace Palvo::Scenes::Strategy {

// Loads the background, and makes the copy of the decks that the user edits, if there is none.
void PrepareDeckScreen(Palvo::Scene::Base& scene, const OrganizationModel& model);
// A tap on the radar opens all about what it shows.
void OpenEvaluationOnTap(Organization::EvalRader& rader, const Ref<OrganizationModel>& model);
// Without a player (a free place), nothing happens.
void OpenPlayerDetail(const OrganizationModel& model, const OrganizationModel::Card& player);
// Plays the guide of a screen, if the server has sent one, and removes it from the model.
Routine PlayGuideOf(Ref<OrganizationModel> model, const char* sceneId, Palvo::Base::Drama::onRequest request);

struct Change {
    Ref<RORUR::Http::Request> call;  // a call for the club's decks, made by New, since Create() would send it
    Callback<> done;                 // called once the model has taken over the reply
    int eventId = 0;                 // for the calls of a championship that ask for it
};
// Sends the change. Where a squad of its own is edited, such as that of a national team, its call takes the place of the club's
// (see DeckCall). The deck of a room match that is over takes no changes.
void SendChange(Palvo::Scene::Base& scene, const Ref<OrganizationModel>& model, const Change& change);

template <class Builder, class View>
class DeckScreen : public Screen<Builder, View> {
protected:
    void Load() override { PrepareDeckScreen(*this, *model()); }
    void Options(Palvo::Scene::ScreenSettings& settings) override {
        settings.top = Header::NoTop;
        settings.footer = this->mBuilder->mEnableGlobalMenu;
    }

    const Ref<OrganizationModel>& model() const { return this->mBuilder->mModel; }
    OrganizationModel::Deck deck() const { return model()->ActiveDeck(); }
    void Send(const Change& change) { SendChange(*this, model(), change); }
    void OpenPlayer(const OrganizationModel::Card& player) const { OpenPlayerDetail(*model(), player); }
    void Explain(const Palvo::Base::Drama::onRequest& request = {}) {
        this->mView->StartRoutine(PlayGuideOf(model(), Builder::kSceneId, request));
    }

    // Makes the builder of a screen to which this one leads.
    template <class Next>
    Ref<Next> Onward() const {
        auto next = New<Next>();
        next->mModel = model();
        next->mEnableGlobalMenu = this->mBuilder->mEnableGlobalMenu;
        next->mPreSceneNum = this->mBuilder->mPreSceneNum;
        return next;
    }
};

// ---- For Dress()

// Makes a page and returns its column, which begins with the line of the title.
Node& titledPage(Node& root, const engine::ElementBase& title, const engine::ElementBase* besideTitle = nullptr);
void fillRest(const engine::ElementBase& element);  // gives the element all height that is left
void buttonRow(Node& page, std::initializer_list<const engine::ElementBase*> buttons);

}  // namespace Palvo::Scenes::Strategy
