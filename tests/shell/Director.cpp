/*
 * Runs small skit scripts through a real Director with a view bound to it, and reads the result as
 * a string of letters. The helper skit gives each message one letter, the Stage plays and taps,
 * and the log of the director tells which messages were reached and in what order. The tests cover
 * jumps and malformed lines, waits and requests, the hidden message panel, and playing on without
 * taps.
 */
#include "shell/skit/Director.h"

#include "api/Skit.h"
#include "model/AutoScheduling.h"
#include "shell/skit/View.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;
using Base::Drama::Director;
using HttpRequest::SSvSkitInfo;

namespace {

// Messages 1 to 9 say "a" to "i"; variable 1 is 5.
Ref<SSvSkitInfo> skitOf(const char* script) {
    auto skit = New<SSvSkitInfo>();
    skit->body = script;
    for (int id = 1; id <= 9; ++id) {
        auto message = New<HttpRequest::SSvSkitMessage>();
        message->id = id;
        // The backquote stands right before "a" in ASCII, so id 1 gives "a" and id 9 gives "i".
        message->body = std::string(1, char('`' + id));
        skit->message_list.add(message);
    }
    auto variable = New<HttpRequest::SSvSkitVariable>();
    variable->type = 1;
    variable->val = 5;
    skit->variable_list = {variable};
    return skit;
}

// A director with nothing but a view.
struct Stage {
    // Both references point into the scene, so a Stage does not free them itself.
    Director& director = *Node::Create("Director")->AddComponent<Director>();
    Scenes::Drama::SkitView& view = *CreateFromTemplate<Scenes::Drama::SkitView>("skit", Look::Poster);
    bool isOver = false;

    explicit Stage(const char* script) : Stage(skitOf(script)) {}
    explicit Stage(const Ref<SSvSkitInfo>& skit) {
        // The director needs its skit before the view is bound to it, and the finish callback must
        // be in place before a test calls Play, or an empty script could end unnoticed. The
        // callback keeps this, so a Stage has to stay where it was built.
        director.Setup(skit, {});
        view.Bind(director);
        director.m_onFinishDlgt = unbound([this] { isOver = true; });
        pass(0);
    }
    // Letters in the order they were logged, with a full stop once the skit is over: "ab." means
    // two messages and then the end.
    std::string heard() const {
        std::string all;
        for (auto& item : director.GetLog()) all += item.talk;
        return all + (isOver ? "." : "");
    }
    void tap(int times = 2) {  // one shows all of the text, the other goes on
        while (times--) {
            director.Tap();
            pass(0);
        }
    }
};

}  // namespace

TEST(Director, followsTheScriptWhateverItHolds) {
    boot();
    // A jump goes to the first of two equal labels, and one to an unknown label is passed over.
    // GOIF 1 5 jumps because variable 1 is 5; GOIF 1 6 and GOIF 2 5 do not, for the value differs
    // or the variable is missing. Lines with a leading space, small letters, a missing field, a
    // word for a number or a number too large for an int are skipped. The last script circles
    // without a message and still has to end.
    const struct {
        const char *script, *heard;
    } cases[] = {
        {"", "."},
        {"MSG 0 0 0 0 1\r\nMSG_ONLY 0 0 0 0 2<BR>MSG 0 0 0 0 3", "abc."},
        {"MSG 0 0 0 0 1\nEND\nMSG 0 0 0 0 2", "a."},
        {"GOTO x\nMSG 0 0 0 0 1\nLABEL x\nMSG 0 0 0 0 2\nEND\nLABEL x\nMSG 0 0 0 0 3", "b."},
        {"GOTO nowhere\nMSG 0 0 0 0 1", "a."},
        {"GOIF 1 5 x\nMSG 0 0 0 0 1\nLABEL x\nGOIF 1 6 y\nGOIF 2 5 y\nMSG 0 0 0 0 2\nLABEL y", "b."},
        {"GOSL x 0\nMSG 0 0 0 0 1\nLABEL x", "a."},
        {"\n MSG 0 0 0 0 1\nmsg 0 0 0 0 2\nMSG 0 0 0 3\nMSG 0 0 0 0 4", "d."},
        {"MSG 0 0 0 0 one\nMSG 99999999999 0 0 0 1\nMSG 0 0 0 0 2", "b."},
        {"CL_REQ 1\nSELECT_CHOICE 1 77\nWAIT 0\nITEM nobody 2\nBGIMG nobody\nPOSE 7 3\nACTIVE 7 0\nDIALOG 1 0\nMSG 0 0 0 0 1",
            "a."},
        {"LABEL x\nMSG 0 0 0 0 1\nLABEL y\nGOTO y", "a."},
    };

    for (auto& c : cases) {
        Stage stage(c.script);
        stage.director.Play();
        // Two taps a message make twelve enough for six, more than any of these scripts shows.
        stage.tap(12);
        EXPECT_EQ(stage.heard(), c.heard) << c.script;
    }
}

TEST(Director, waitsForWhatALineWaitsFor) {
    boot();
    Stage stage("MSG 0 0 0 0 1\nWAIT 2\nMSG 0 0 0 0 2\nCL_REQ 7\nMSG 0 0 0 0 3\nCL_REQ 8\nMSG 0 0 0 0 4");
    std::string asked;
    // Request 8 is answered from inside its own callback, while 7 is left open for the test to
    // answer later.
    stage.director.m_onReuqestDlgt = unbound([&](Director& director, int id) {
        asked += std::to_string(id);
        if (id == 8) director.CLRequestDone();
    });
    stage.director.Play();
    stage.tap();
    stage.tap();
    EXPECT_EQ(stage.heard(), "a") << "nobody hurries the clock";

    // Just past the two seconds of WAIT. The four taps before this had no effect on it.
    pass(2.1f);
    stage.tap();
    stage.tap();
    EXPECT_EQ(stage.heard() + asked, "ab7") << "the request is still open";

    stage.director.CLRequestDone();
    // The second call finds no request open. It must neither fail nor be saved up for a later one.
    stage.director.CLRequestDone();
    stage.tap();
    EXPECT_EQ(stage.heard() + asked, "abcd78") << "one that is done at once";

    stage.tap();
    // A late answer after the end must change nothing.
    stage.director.CLRequestDone();
    EXPECT_EQ(stage.heard(), "abcd.");
}

TEST(Director, waitsForNobodyWhoIsElsewhereAlready) {
    boot();
    // The jump passes over the month card, but the view has hidden its panel because the script
    // holds one. The panel has to appear with the message although the card never came.
    auto skit = skitOf("GOTO x\nMONTH_BEGIN\nLABEL x\nMSG 1002 1002 0 0 1");
    auto roll = New<HttpRequest::SSvSkitRoll>();
    roll->roll_id = 1002;
    skit->roll_list = {roll};
    Stage stage(skit);
    EXPECT_FALSE(stage.view.message_panel->node().activeInHierarchy()) << "a month card may come first";
    stage.director.Play();
    settle(60);
    EXPECT_EQ(stage.heard(), "a");
    EXPECT_TRUE(stage.view.message_panel->node().activeInHierarchy());
}

TEST(Director, goesOnByItselfAndFasterInAHurry) {
    boot();
    Stage stage("MSG 0 0 0 0 1\nMSG 0 0 0 0 2\nMSG 0 0 0 0 3");
    stage.director.Play();
    stage.director.SetAuto(true);
    // Together with the next step this pins the pause to between 2.9 and 3.1 seconds for a message
    // of one letter.
    pass(2.9f);
    EXPECT_EQ(stage.heard(), "a");
    pass(.2f);
    EXPECT_EQ(stage.heard(), "ab");
    // The hurry applies to the message already on show. It has had at most .2 seconds so far, so
    // it gives way within 1.5 instead of about 3.
    AutoScheduling::SetCurrentMode(AutoScheduling::Kind::League, AutoScheduling::AutoStatus::KLD_LEAGUE);
    pass(1.3f);
    EXPECT_EQ(stage.heard(), "abc");
}
