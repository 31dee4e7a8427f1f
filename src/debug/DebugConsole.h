#pragma once

namespace sorvane {

// The log and the developers' commands, over the game that runs: quick taps on the eye show the one, the tabulator the other.
void StartDebugConsole();

}  // namespace sorvane
