#pragma once

// While one exists, the busy sign is shown, nobody can tap anything below it, and the back key rests.
namespace Palvo::Connection {

class Busy {
public:
    Busy();
    ~Busy();
    Busy(const Busy&) = delete;
};

bool isBusy();
bool isBusySeen();  // the sign is on the screen, perhaps still after its time

}  // namespace Palvo::Connection
