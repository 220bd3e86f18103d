#pragma once

#include "shell/skit/Script.h"
#include "shell/skit/Stage.h"

namespace Palvo::Scenes::Drama {
class MessagePanel;
}

namespace Palvo::Base::Drama {

// Plays one skit, a story that people tell on the screen: goes through its script line by line, and moves people, texts and
// windows by it. A step runs lines until one waits: for a tap, for time, or for what it has opened.
class Director : public Component {
public:
    // Loads what the script names, and then calls `ready`, also if something is missing. The screen then hands over its stage by
    // the functions and fields below, and calls Play().
    void Setup(const Ref<HttpRequest::SSvSkitInfo>& skit, const Callback<>& ready);
    // A `place` is kLeft or kRight, here and below.
    void SetPlace(int place, Sim3D::Sim3DScene* scene) { m_places[place] = New<PlaceController>(scene); }
    void SetLightColor(int place, bool bright) { m_places[place]->SetBright(bright); }
    // With isHidePanel, the panel is hidden until the first message.
    void SetMessagePanel(Palvo::Scenes::Drama::MessagePanel& panel, bool isHidePanel = false);
    // The view with all that the story shows. If the story begins with the card of a new month, the view is hidden until a later
    // line waits.
    void SetViewScaller(Node& view);
    Handle<Sim3D::Sim3DScene> m_effScene;  // inactive until there is an effect
    Handle<Node> mPanelRoot;               // where pictures and panels with information are put
    onRequest m_onReuqestDlgt;             // gets the requests of the script; without it, they are skipped
    Callback<bool> m_onAside;              // true when the story steps aside for whoever got a request, false when it comes back
    Callback<> m_onFinishDlgt;             // called at the end of the story

    void Play();
    void Tap();
    void SetAuto(bool isAuto);  // whether the story goes on without taps
    bool IsAuto() const { return m_auto; }
    void Pose() { m_stopExec = true; }  // runs no further line
    void CLRequestDone();               // whoever got a request calls this when he is done

    const Script& script() const { return *mScript; }
    const Array<LogItem>& GetLog() const { return m_log; }
    int SelectChoiceResultIdx = 0;  // the number of the last answer that was chosen, from 1
    bool isLatestAnswer(const String& answer) const { return strLatestResult && answer == strLatestResult; }

    void OnFrame() override;

    // ---- What commands do. Those that return a bool return true when the script is to wait.

    void Step();
    Callback<> nextStep() { return bind(this, &Director::Step); }  // called by a window when the script may go on
    bool End();
    bool Jump(const String& label);
    bool Wait(int64_t seconds);
    bool Request(int64_t id);
    bool Select(const Line& line);
    bool SelectChoice(const Line& line);
    bool ShowSummary();
    bool ShowMonth();

    void SetActiveMessagePanel(bool shown);
    // Shows a message. char1 and char2 are the roles of two people, 0 for nobody; with showChara, they come in left and right.
    virtual void ExecSetText(int64_t char1, int64_t char2, int64_t message, bool showChara);
    Ref<ActorController> Actor(int64_t role) const { return m_charas.get(role); }
    void Attach(int place, int64_t role, const Callback<>& done);  // brings somebody in; `done` is called once he stands there
    bool Enter(int place, int64_t role);                           // the same, and then the script goes on
    void ShowItem(const String& name, Define::Position position);
    void HideItems();
    void ShowEffect(const String& name, bool shown);
    void ShowTrophy(int64_t role, int64_t id);
    void SetBG(const String& name);
    static void SetBGM(const String& name, bool on);

protected:
    virtual void LoadAB();
    virtual bool isOverlay() const { return false; }
    void Speak(int64_t role, int64_t message);
    void OnFinished();  // the end of loading, not of the story: all files are there, or can't be had

    Ref<Script> mScript;
    Map<int64_t, Ref<ActorController>> m_charas;  // the actor of each role

private:
    bool ExecLine();
    bool isBlocked() const { return m_waitCnt > 0 || m_waitTimer > 0 || m_RequestWait; }

    Node* AddEffect(const String& name);
    void Answer(const Palvo::Scenes::Drama::SelectChoice::Answer& answer);

    Callback<> m_onSetupDlgt;
    Ref<PlaceController> m_places[2] = {New<PlaceController>(nullptr), New<PlaceController>(nullptr)};
    Map<String, Handle<RawImage>> m_items;  // the pictures that ShowItem() has made, by name
    Map<String, Handle<Node>> m_effs;       // the effects, by name
    Handle<Palvo::Scenes::Drama::MessagePanel> mMsgPnl;
    Handle<Node> mViewScallerGo;
    Ref<ActorController> mSpeaker;
    Array<LogItem> m_log{Array<LogItem>(0)};
    String CurrentBG;
    String strLatestResult;      // the key of the user's last answer
    int m_currentStep = 0;       // the next line; -1 after the last
    int m_waitCnt = 0;           // how many people are still on their way
    float m_fTimer = 0;          // seconds since the last step, counted while the story goes on without taps
    float m_waitTimer = 0;       // seconds that the command WAIT still takes
    bool m_auto = false;         // whether the story goes on without taps
    bool m_stopExec = false;     // true after Pose: no further line runs
    bool m_RequestWait = false;  // whether it waits for somebody who got a request
    bool mIsStepping = false;    // whether Step is running: a command may call it again
    bool mGoesOn = false;        // whether the next line follows at once
};

}  // namespace Palvo::Base::Drama
