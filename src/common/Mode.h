#pragma once

#include "engine/String.h"

#include <cstdint>

namespace RORUR::Common {

// What STATES makes for Mode: the name and the handlers of each state.
struct StateTable {
    using Handler = void (*)(void* owner);
    struct Row {
        const char* name;
        Handler init, proc, term;
    };
    const Row* rows;
    int count;
};

// What all state machines have in common, whatever their states are.
class ModeBase {
public:
    void proc();  // changes state if asked to, then runs the current state
    void term();  // leaves the current state; the next `proc` enters it again
    int get() const { return current_; }
    String getName(int state) const;
    bool enabledChangeStateLog = false;

protected:
    ModeBase(void* owner, const StateTable& table) : owner_(owner), table_(table) {}
    void change();

    void* owner_;
    const StateTable& table_;
    int previous_ = -1;  // the state that was entered and not yet left
    int current_ = 0;    // the state that was asked for
};

// A state machine over the states that its owner declares with STATES. `set` only notes the state: it is entered when the
// owner calls `proc`, as he does in each frame. What an _Init or _Term handler sets is entered in the same call, what a _Proc
// handler sets in the next.
template <class State>
class Mode : public ModeBase {
public:
    template <class Owner>
    explicit Mode(Owner* owner) : ModeBase(owner, Owner::template statesOf<Owner>(State())) {}
    Mode(const Mode&) = delete;

    void set(State state) { current_ = int(state); }
    void init(State state) {  // enters the state at once
        set(state);
        change();
    }
    bool isState(State state) const { return current_ == int(state); }
};

}  // namespace RORUR::Common

// STATES(State, None, Main, Finish) declares the enum and finds Main_Init, Main_Proc, Main_Term and so on in the class. The
// parameter of statesOf() only says which enum is meant, since a class may have several.
#define STATES(Enum, ...)                                                                    \
    enum Enum : int { __VA_ARGS__ };                                                         \
    template <class>                                                                         \
    friend class RORUR::Common::Mode;                                                        \
    template <class Self>                                                                    \
    static const RORUR::Common::StateTable& statesOf(Enum) {                                 \
        static constexpr RORUR::Common::StateTable::Row rows[] = {STATES_EACH(__VA_ARGS__)}; \
        static constexpr RORUR::Common::StateTable table = {rows, int(std::size(rows))};     \
        return table;                                                                        \
    }

// A function that calls the owner's member of this name, or nullptr when the class has none.
#define STATES_HANDLER(Name)                                                                                                \
    []() -> RORUR::Common::StateTable::Handler {                                                                            \
        if constexpr (requires(Self& self) { self.Name(); }) return [](void* owner) { static_cast<Self*>(owner)->Name(); }; \
        else return nullptr;                                                                                                \
    }()
#define STATES_ROW(Name) {#Name, STATES_HANDLER(Name##_Init), STATES_HANDLER(Name##_Proc), STATES_HANDLER(Name##_Term)},

// Writes a row for each of up to 86 names. A macro can't call itself, so each step only leaves the call for the next name
// behind, and each MORE lets the compiler look through the text again and carry out such a call.
#define STATES_EACH(...) __VA_OPT__(STATES_MORE4(STATES_STEP(__VA_ARGS__)))
#define STATES_STEP(Name, ...) STATES_ROW(Name) __VA_OPT__(STATES_AGAIN STATES_PARENS(__VA_ARGS__))
#define STATES_AGAIN() STATES_STEP
#define STATES_PARENS ()
#define STATES_MORE4(...) STATES_MORE3(STATES_MORE3(STATES_MORE3(STATES_MORE3(__VA_ARGS__))))
#define STATES_MORE3(...) STATES_MORE2(STATES_MORE2(STATES_MORE2(STATES_MORE2(__VA_ARGS__))))
#define STATES_MORE2(...) STATES_MORE1(STATES_MORE1(STATES_MORE1(STATES_MORE1(__VA_ARGS__))))
#define STATES_MORE1(...) __VA_ARGS__
