#pragma once

namespace sorvane {

class GameData;
class ServerData;
struct CharData;

// What the client has at hand, for everybody who reads it.

// The game tables. There are none before the log-in.
const GameData& Tables();
// What the server said last.
ServerData& Server();
// The character that is being raised, as it is shown. There must be one.
CharData& Character();
// The same, or none between two lives.
const CharData* CharacterIfAny();

}  // namespace sorvane
