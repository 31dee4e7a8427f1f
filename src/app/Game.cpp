/*
 * Builds the parts of the running client from one Setup, ties them together and loads the first
 * scene. The engine comes first, because the texts and the network manager are made from its
 * settings, clock and random source. Parts owns these objects and publishes two of them through
 * global Instance pointers, which it clears again before they are destroyed. The scenes have to be
 * defined before the start-up scene is loaded, so the constructor ends with that load.
 */
#include "app/Game.h"

#include "assets/ScreenEffects.h"
#include "engine/Device.h"
#include "engine/Font.h"
#include "engine/Layouts.h"
#include "engine/Scenes.h"
#include "foundation/DataPathManager.h"
#include "foundation/Deployment.h"
#include "foundation/NumberText.h"
#include "game/GameManagerRecords.h"
#include "model/SinglePlayerData.h"
#include "server/client/NetworkManager.h"
#include "tables/Localization.h"
#include "ui/SceneController.h"
#include "ui/UILocalization.h"

namespace sorvane {

namespace {

// Set by the Game constructor before the parts are built. It is empty until then, outlives the
// Game, and a second Game would overwrite it; Content() hands out a reference to this one object.
std::filesystem::path content;

}  // namespace

// Members are built in the order of their declaration, whatever the order of the initialiser list:
// Engine must stay above Texts, which takes Engine.Settings. They are destroyed in reverse, so
// Network is gone before the engine whose parts it was given.
struct Game::Parts {
    explicit Parts(const Setup& setup)
        : Engine({setup.Content, setup.Data, setup.Sound, setup.Workers, setup.Clock}),
          Deployment(ReadDeployment(setup.Content, setup.Deployment)),
          Paths({.PersistentDataFolder = setup.Data}),
          Texts(Localization::ResourcesIn(setup.Content / "text"), Engine.Settings) {
        Engine.Settings.Set("ServerHost", setup.Host);
        Engine.Settings.Set("ServerPort", setup.Port);
        Engine.Settings.Set("WebAddress", "http://" + setup.Host + ":" + ToText(setup.Port));
        Network =
            std::make_unique<NetworkManager>(NetworkManager::Environment{Engine.Clock,
                                                                         Engine.Random,
                                                                         Engine.Settings,
                                                                         Deployment,
                                                                         Paths,
                                                                         {Engine.Device.AppVersion, Engine.Device.Model, "none", "none"},
                                                                         setup.NewClient});
        NetworkManager::Instance = Network.get();
        SinglePlayerData::Instance = &Player;
        Texts.MakeCurrent();
        UILocalization::Follow(Texts);
        RegisterScreenEffects(Engine.Layouts);
    }
    // The body of a destructor runs before the members are destroyed, so both pointers are null by
    // the time Player and Network go.
    ~Parts() {
        NetworkManager::Instance = nullptr;
        SinglePlayerData::Instance = nullptr;
    }

    sorvane::Engine Engine;
    sorvane::Deployment Deployment;
    DataPathManager Paths;
    Localization Texts;
    std::unique_ptr<NetworkManager> Network;
    // Both callbacks look up GameManagerRecords::Instance when they are called, so it need not
    // exist yet while the parts are being built, only once a log is loaded or saved.
    SinglePlayerData Player{
        {[](int charID) { return GameManagerRecords::Instance->LoadNotifcationLog(charID); },
         [](int charID, const SinglePlayerData::Log& logs) { GameManagerRecords::Instance->SaveNotificationLog(charID, logs); }}};
};

Game::Game(const Setup& setup) {
    content = setup.Content;
    parts_ = std::make_unique<Parts>(setup);
    DefineScenes(setup.Guide);
    if (setup.Workers > 0) {  // while the window opens
        Font::OpenAhead();
        parts_->Engine.Layouts.ReadAhead();
    }
    parts_->Engine.Scenes.Load(Name(GameScene::StartUpScene), LoadMode::Single);
}

// Defaulted here and not in the header, because deleting parts_ needs the complete type Parts.
Game::~Game() = default;

const std::filesystem::path& Game::Content() { return content; }

}  // namespace sorvane
