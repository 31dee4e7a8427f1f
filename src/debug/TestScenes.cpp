#include "debug/TestScenes.h"

#include <algorithm>
#include <bitset>

#include "assets/CameraControl.h"
#include "assets/InputControlModule.h"
#include "battle/BattleModule.h"
#include "debug/Gui.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/services/Services.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerTables.h"
#include "model/ActionAnimClip.h"
#include "model/CharDataRaw.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/MultiLanguageString.h"
#include "model/QuestData.h"
#include "model/SpecialStrikeData.h"
#include "model/VersionData.h"
#include "server/client/AccountReplies.h"
#include "server/client/CharacterReplies.h"
#include "server/client/MailReplies.h"
#include "server/client/NetworkManager.h"
#include "simulation/Requirements.h"
#include "tables/GameText.h"
#include "tables/TableParts.h"
#include "ui/ActionAnimation.h"

namespace sorvane {

// ---- places and looks ----

Vector3 TestVectorProject::Project(Vector3 Start, Vector3 End, Vector3 Point, bool IsInfinite) {
    const Vector3 line = End - Start;
    const float length = Dot(line, line);
    if (length == 0) return Start;
    const float part = Dot(Point - Start, line) / length;
    return Start + line * (IsInfinite ? part : std::clamp(part, 0.0f, 1.0f));
}

void TestInkParamShift::StartTest() {
    t = 0;
    Increasing = true;
}

void TestInkParamShift::OnStep(float seconds) {
    q += seconds;
    t += (Increasing ? 0.5f : -0.5f) * seconds;
    if (t > 1 || t < 0) Increasing = t < 0;
    for (size_t i = 0; i < Sprites.size(); ++i) {
        if (!Sprites[i]) continue;
        Sprites[i]->SetFill(std::clamp(t, 0.0f, 1.0f));
        if (i < factor.size()) Sprites[i]->Object().SetRotation(q * factor[i]);
    }
}

void TestMapControl::OnFirstFrame() {
    auto* camera = Object().Find<Camera>();
    if (!camera) return SetStepping(false);
    CameraControl& control = CameraControl::Create(*camera);
    InputControlModule::Create().InitMovementInputControl(*camera, control);
    control.SnapToPosition({6.2f, 0, -25.8f}, 0, 80, 36);
    control.SetCameraMode(CameraMode::FreeMovement);
}

void TestMapControl::OnStep(float seconds) {
    InputControlModule::Instance->BattleInputUpdate();
    CameraControl::Instance->UpdateCamera(seconds);
}

void TestTutorialPanel::TestGetPosition(const SceneObject& TargetRect) {
    const Rect area = TargetRect.PageRect();
    LogInfo("Rect: " + ToText(area.x) + ", " + ToText(area.y) + ", " + ToText(area.width) + ", " + ToText(area.height));
}

void TestTutorialPanel::TestDuplicate(const SceneObject& TargetRect, SceneObject& TutorialPanel) {
    for (int i = 0; i < std::min(2, TargetRect.ChildCount()); ++i) TargetRect.Child(i)->CopyOnto(TutorialPanel);
}

void TestAreaControl::TestResize(const SceneObject& BaseCanvas, const SceneObject& SafeArea, SceneObject& MyPanel) {
    MyPanel.SetSize(BaseCanvas.Size());
    const auto size = [](const SceneObject& object) { return ToText(object.Size().x) + " x " + ToText(object.Size().y) + "]"; };
    LogWarning("[Base " + size(BaseCanvas) + " [Safe " + size(SafeArea) + " [Panel " + size(MyPanel));
}

// ---- texts and rules ----

std::string TestControl::TestFindIndex(const std::string& Input) {
    const auto place = [](size_t at) { return ToText(at == std::string::npos ? -1 : static_cast<int>(at)); };
    return "Index " + place(Input.find("[X]")) + ", LastIndex " + place(Input.rfind("[X]"));
}

// Letters, and the six signs between "Z" and "a".
std::string TestControl::TestRemoveRegChar(const std::string& Input) {
    std::string rest = Input;
    std::erase_if(rest, [](char c) { return c >= 'A' && c <= 'z'; });
    return Input + " >> " + rest;
}

std::string TestControl::TestParseString(const std::string& Input) {
    const size_t start = std::min(Input.find_first_of("0123456789"), Input.size());
    const size_t end = std::min(Input.find_first_not_of("0123456789", start), Input.size());
    const bool isNegative = start > 0 && start < Input.size() && Input[start - 1] == '-';
    return "Regex result: " + Input.substr(start - isNegative, end - start + isNegative);
}

std::string TestControl::TestBitValue(int Input) {
    constexpr int flags = 54;
    const bool isSet = Input >= 0 && Input < 32 && (flags >> Input & 1);
    return "[Start]" + std::bitset<17>(flags).to_string() + " [End]" + std::bitset<17>(static_cast<unsigned>(Input)).to_string() +
           (isSet ? " True" : " False");
}

std::string TestControl::StringeRepTest(const std::string& Input) {
    return GameText::InsertBattleSkillValues(Input, SStrikeValues{.W = 4,
                                                                  .X = 1,
                                                                  .Y = 2,
                                                                  .Z = 3,
                                                                  .S1 = CombatStat::AttackBase,
                                                                  .S2 = CombatStat::AccuracyBase,
                                                                  .S3 = CombatStat::EvasionBase,
                                                                  .S4 = CombatStat::CritDamageModBase,
                                                                  .T1 = 1,
                                                                  .T2 = 2});
}

std::string TestControl::TestLocalization(const std::string& InputZH, const std::string& InputCN, const std::string& InputEN) {
    MultiLanguageString text;
    text.SetString({InputZH, InputCN, InputEN});
    return "[Get ZH " + text.GetString(LanguageE::ZH) + "]][Get CN " + text.GetString(LanguageE::CN) + "]][Get EN " +
           text.GetString(LanguageE::EN) + "]]";
}

std::string TestControl::TestJsonParse(const std::string& Input, bool IsCombatCharData) {
    try {
        const bool isRead = IsCombatCharData ? FromJson<CombatCharData>(Input).has_value() : FromJson<CharDataRaw>(Input).has_value();
        return isRead ? "Parse ended" : "[Parse Error] nothing to read";
    } catch (const JsonError& error) {
        return std::string("[Parse Error]") + error.what();
    }
}

int TestControl::TestConvertTime(const CharDataRaw& TestChar, int TestCount) {
    const double start = TheEngine().Clock.Seconds();
    for (int i = 0; i < TestCount; ++i) FromJson<CharDataRaw>(ToJson(TestChar));
    return static_cast<int>((TheEngine().Clock.Seconds() - start) * 1000);
}

bool TestRequirementCheck::LogRequirementCheck(const GameData& Data, const CharData& charData, ActionType type, int EntryID) {
    const auto passes = [&](const auto* row) { return row && GameSystem::PassGeneralEventRequirements(Data, charData, row->Requirements); };
    bool isPassed = false;
    if (type == ActionType::WorkHard)
        isPassed = true;
    else if (type == ActionType::GetQuest)
        isPassed = passes(Data.GetQuestData(EntryID));
    else if (type >= ActionType::DayEventHome && type <= ActionType::FixedEventOffice)
        isPassed = passes(Data.GetEventData(EntryID));
    else if (const GeneralActionData* action = Data.GetGeneralActionByTypeID(type, EntryID))
        isPassed = GameSystem::PassGeneralEventRequirement(Data, charData, action->Requirement);
    LogWarning("[" + Name(type) + " ID:" + ToText(EntryID) + "] Pass Requirement " + (isPassed ? "True" : "False"));
    return isPassed;
}

void StatusEffectTest::AddStatusEffect(BattleModule& battle, int StatusEffectID, bool CastByPlayer) {
    battle.TestAddBattleStatus(battle.CurrentCombatant(CastByPlayer), StatusEffectID);
}

void SpriteAnimationTest::Draw(Gui& gui) {
    for (const ActionAnimClip clip : ValuesOf<ActionAnimClip>())
        if (clip != ActionAnimClip::None && gui.Button(Name(clip))) ActionAnimation::PlayActionAnimLoop(clip, {});
}

// ---- services ----

void NetworkTest::Login() {
    NetworkManager::Instance->LoginAction([](const LoginActionReplyObj& reply) {
        const dbPlayerInfo& player = reply.playerInfo;
        LogInfo(reply.Result == ResultEnum::Success ? "Login Success " + ToText(player.PLY_ID) + " " + player.PLY_Name : "Login Failed");
    });
}

void NetworkTest::TestRegister() {
    NetworkManager::Instance->RegisterActionMono(
        [](const RegisterReplyObj& reply) { LogInfo(reply.Result == ResultEnum::Success ? "Register Success" : "Register Failed"); },
        "Test0616", LanguageE::ZH);
}

void NetworkTest::NetworkGetCharListTest() {
    NetworkManager::Instance->GetCharacterList([](const GetCharacterListReplyObj& reply) {
        LogInfo(reply.Result == ResultEnum::Success ? "get Char List get success" : "get Char List failed");
    });
}

void NetworkTest::NetworkGetMailAllTest() {
    NetworkManager::Instance->GetMailText(
        [](const MailTextReplyObj& reply) {
            if (reply.Result == ResultEnum::Success) LogInfo("Get Mail All Success");
        },
        0);
}

void LocalNotificationTest::OneTime() {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.CreateChannel("default", "Test");
    notes.Schedule({.Id = 1, .Title = "Title", .Text = "Long message text", .Channel = "default", .DelayMilliseconds = 5000});
}

void LocalNotificationTest::Stop() { TheEngine().Services.Notifications->Cancel(1); }

GameData SceneQuickStarter::CreateGameData() {
    VersionData tables;
    for (const DATAPART_CSV kind : ValuesOf<DATAPART_CSV>()) {
        const std::string text = kind < DATAPART_CSV::PlyPartLimit ? GameManagerTables::LoadGameDataString(kind, 1) : "";
        if (text.empty()) continue;
        const auto [part, version] = GameManagerTables::GetGameDataPartVersion(kind);
        ReadTablePart(kind, text, part, version)(tables);
    }
    return GameData::Build(tables);
}

}  // namespace sorvane
