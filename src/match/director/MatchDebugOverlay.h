#pragma once

#include "engine/ui.h"

class MatchManager;

namespace Palvo::HttpRequest {
struct SMpMatchHeader;
}

// For developers, over a 3D match: what the core plays just now, and what the sound does.
class MatchDebugOverlay : public Component, public OwnLook {
public:
    static inline bool m_match_ongui_dbg = false;  // whether matches get this overlay; the showcase's "debug" sets it
    static void Create(MatchManager& match);
    static String Describe(MatchManager& match);

    static Ref<Palvo::HttpRequest::SMpMatchHeader> DummyResponse();  // a header for a director without a server
    static void Prinf_Memory(const String& label);
    // The first call takes the stadium away, the second changes nothing, and the third brings it back. Returns what is there now.
    String DbgStadiumChange();

    void OnFrame() override;
    void Dress() override;

private:
    ELEMENT(Label, m_txt_state);
    ELEMENT(Button, m_dbg_pause_btn);
    Handle<MatchManager> mMatch;
    int stadium = 0;  // 0 while the stadium is there; 1 after the first call of DbgStadiumChange(), -1 after the second
};
