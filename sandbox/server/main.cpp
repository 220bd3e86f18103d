// Starts the local game server and the given program as its client, and ends with it. Without a program it serves until it
// is interrupted.
#include "sandbox/server/Server.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <spawn.h>
#include <sys/wait.h>

extern char** environ;

int main(int argc, char** argv) {
    signal(SIGINT, SIG_IGN);   // the client's matter
}
