/*
 * Lists the debug buttons for requests to the server, the tables and sprites kept on the device,
 * and local notifications. All entries but one name a static function directly, so nothing runs
 * while the list is built. Results are not returned here; the tools report for themselves.
 */
#include "assets/AssetLoader_SV2.h"
#include "debug/TestScenes.h"
#include "debug/Tools.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/GameData.h"

// The server's answers, what this device keeps of them, and the phone's notes.

namespace sorvane {

std::vector<Tool> ServerTools() {
    // "Kept tables" is the exception: at each press it builds the whole GameData anew from the
    // kept tables and logs how many people it holds, a quick sign of whether they could be read.
    return {
        {"Log in", NetworkTest::Login},
        {"Register", NetworkTest::TestRegister},
        {"Characters", NetworkTest::NetworkGetCharListTest},
        {"Mails", NetworkTest::NetworkGetMailAllTest},
        {"Kept tables", [] { LogInfo(ToText(static_cast<int>(SceneQuickStarter::CreateGameData().GetNPCFullList().size())) + " people"); }},
        {"Talents' ids", SceneQuickStarter::CheckDuplicate},
        {"All characters", AssetLoader_SV2::TestLoadAllCharSprite},
        {"Drop cache", AssetLoader_SV2::TestClearSpriteMaster},
        {"Close bundle", AssetLoader_SV2::TestUnloadBundle},
        {"Close bundles", AssetLoader_SV2::TestUnloadAllBundle},
        {"Notes' channel", LocalNotificationTest::CreateChannel},
        {"Note", LocalNotificationTest::OneTime},
        {"Note, big icon", LocalNotificationTest::OneTimeBigIcon},
        {"Note, actions", LocalNotificationTest::OneTimeWithActions},
        {"Note, repeated", LocalNotificationTest::Repeating},
        {"No note", LocalNotificationTest::Stop},
    };
}

}  // namespace sorvane
