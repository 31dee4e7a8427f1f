/*
 * Holds small trials that scenes and debug pages use to check single parts of the game: geometry
 * and camera, text and parsing rules, requirements, server requests, notifications and the kept
 * tables. Most are independent of each other and put their result into the log, a returned string
 * or the scene. The behaviours among them prepare themselves in OnFirstFrame and work on in their
 * steps; the rest are called directly. CreateGameData goes furthest, as it builds the complete
 * game data from the tables.
 */
#include "debug/TestScenes.h"

#include <algorithm>
#include <bitset>
#include <cmath>
#include <set>

#include "assets/CameraControl.h"
#include "assets/InputControlModule.h"
#include "debug/AltDebug2.h"
#include "debug/Gui.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/Sequence.h"
#include "engine/services/Services.h"
#include "foundation/Base64.h"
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
#include "model/Talent.h"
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

Vector3 TestVectorProject::Project(Vector3 start, Vector3 end, Vector3 point, bool isInfinite) {
    // The foot of the perpendicular from the point to the line. From (0,0,0) to (10,0,0), the
    // point (4,3,0) gives 40 / 100 = 0.4 and so (4,0,0). A point at x = 15 gives 1.5, which is cut
    // to the end unless the line is infinite. length is the squared length, so no root is needed;
    // if both ends coincide it is 0, and the start is returned instead of dividing by it.
    const Vector3 line = end - start;
    const float length = Dot(line, line);
    if (length == 0) return start;
    const float part = Dot(point - start, line) / length;
    return start + line * (isInfinite ? part : std::clamp(part, 0.0f, 1.0f));
}

void TestVectorProject::OnStep(float) {
    if (!Start || !End || !Point) return;
    const Vector3 from = Start->WorldPosition(), to = End->WorldPosition(), point = Point->WorldPosition();
    // Joins the point to its foot. With IsInfinite the foot may lie beyond the ends of the white
    // line.
    DrawDebugLine(point, Project(from, to, point, IsInfinite), {1, 0.92f, 0.016f, 1});
    DrawDebugLine(from, to, {1, 1, 1, 1});
}

void TestParticleGravity::OnLateStep(float seconds) {
    auto* effect = Object().Get<Particles>();
    if (!effect || !Target) return;
    const Vector3 place = Target->WorldPosition();
    // The sparks' positions are in the effect's own coordinates, so the target is brought there
    // through the inverse of ToPage before they are compared.
    const Vector2 target = Object().ToPage().Inverse()({place.x, place.y});
    // Dividing by the distance makes the pull equally strong from everywhere: with Force 10, 0.1
    // seconds and a way of (3,4), the velocity changes by (0.6,0.8). Sparks within StopDistance
    // stand still; a StopDistance of 0.001 or less switches that off. A spark exactly on the
    // target is left alone, as its distance of 0 cannot be a divisor.
    effect->EachSpark([&](Vector2 position, Vector2& velocity) {
        const Vector2 way = target - position;
        const float distance = std::hypot(way.x, way.y);
        if (StopDistance > 0.001f && distance < StopDistance)
            velocity = {};
        else if (distance > 0)
            velocity = velocity + way * (Force * seconds / distance);
    });
}

void TweenTest::OnFirstFrame() {
    if (Panel1) StartTween(MoveAnchoredTo(*Panel1, {0, 0}, 0.25f));
}

void TestInkParamShift::StartTest() {
    t = 0;
    Increasing = true;
}

void TestInkParamShift::OnStep(float seconds) {
    q += seconds;
    // Half a unit per second, so one way from 0 to 1 takes two seconds.
    t += (Increasing ? 0.5f : -0.5f) * seconds;
    // Turns round at both ends: above 1 the comparison gives false and t falls, below 0 it gives
    // true and t rises. t overshoots a little before it turns, hence the clamp at SetFill.
    if (t > 1 || t < 0) Increasing = t < 0;
    for (size_t i = 0; i < Sprites.size(); ++i) {
        if (!Sprites[i]) continue;
        Sprites[i]->SetFill(std::clamp(t, 0.0f, 1.0f));
        // factor may be shorter than Sprites; the sprites beyond it are filled but not turned. q
        // only grows, so the turning goes on in one direction while the fill swings.
        if (i < factor.size()) Sprites[i]->Object().SetRotation(q * factor[i]);
    }
}

void TestMapControl::OnFirstFrame() {
    auto* camera = Object().Find<Camera>();
    // Without a camera the controls are not created, and OnStep uses them without asking, so
    // stepping has to end here.
    if (!camera) return SetStepping(false);
    CameraControl& control = CameraControl::Create(*camera);
    InputControlModule::Create().InitMovementInputControl(*camera, control);
    control.SnapToPosition({6.2f, 0, -25.8f}, 0, 80, 36);
    control.SetCameraMode(CameraMode::FreeMovement);
}

void TestMapControl::OnStep(float seconds) {
    // Input comes before the camera, so that the camera's update already works with the input of
    // this step.
    InputControlModule::Instance->BattleInputUpdate();
    CameraControl::Instance->UpdateCamera(seconds);
}

Rect TestTutorialPanel::RectTransformToScreenSpace(const SceneObject& rect) {
    // Takes the world position for the middle of the object: at (100,50) with a size of 40 by 20
    // the corner is (80,40).
    const Rect area = rect.PageRect();
    const Vector3 place = rect.WorldPosition();
    return {place.x - area.width / 2, place.y - area.height / 2, area.width, area.height};
}

Rect TestTutorialPanel::RectTransformToScreenSpace2(const SceneObject& rect) {
    // Takes the pivot into account. With the pivot at (0.5,0.5) it gives the same as
    // RectTransformToScreenSpace; at (0,1) the corner is the world position itself.
    const Rect area = rect.PageRect();
    const Vector3 place = rect.WorldPosition();
    return {place.x - area.width * rect.Pivot().x, place.y - area.height * (1 - rect.Pivot().y), area.width, area.height};
}

Rect TestTutorialPanel::GetScreenPositionFromRect(const SceneObject& rect) {
    // Measures from the page's corner and turns the vertical axis round. On a page of 1000 by 600
    // at (0,0), an area at (100,50) of 200 by 80 gets y = 600 - 50 - 80 = 470.
    const Rect area = rect.PageRect(), page = TheEngine().Page().PageRect();
    return {area.x - page.x, page.y + page.height - area.y - area.height, area.width, area.height};
}

Vector2 TestTutorialPanel::LocalPositionToScreenPosition(const SceneObject& rect) {
    // Unlike GetScreenPositionFromRect, this counts from the middle of the page and keeps the
    // direction of the axes.
    const Vector2 middle = TheEngine().Page().PageRect().Center();
    const Vector3 place = rect.WorldPosition();
    return {place.x - middle.x, place.y - middle.y};
}

bool TestTutorialPanel::GetScreenPositionInRect(const SceneObject& rect, Vector2 point, Vector2& position) {
    const Rect area = rect.PageRect();
    // Relative to the area, with the vertical axis turned round: in an area at (100,50) of 200 by
    // 80, the point (150,60) becomes (50,70). It is written even when the point lies outside, so
    // the caller must look at the result first.
    position = {point.x - area.x, area.y + area.height - point.y};
    // Zero counts as inside and the full width or height does not, so two areas side by side do
    // not both claim their common edge.
    return position.x >= 0 && position.x < area.width && position.y >= 0 && position.y < area.height;
}

void TestTutorialPanel::TestGetPosition(const SceneObject& targetRect) {
    const auto log = [](const char* name, Rect area) {
        LogInfo(name + ToText(area.x) + ", " + ToText(area.y) + ", " + ToText(area.width) + ", " + ToText(area.height));
    };
    const Vector3 place = targetRect.WorldPosition();
    log("Rect: ", targetRect.LocalRect());
    LogInfo("Pos: " + ToText(place.x) + ", " + ToText(place.y));
    // Rect2 and Rect3 differ only by the pivot; if they agree in the log, the pivot is in the
    // middle or the size is 0.
    log("Rect2: ", RectTransformToScreenSpace(targetRect));
    log("Rect3: ", RectTransformToScreenSpace2(targetRect));
}

void TestTutorialPanel::TestDuplicate(const SceneObject& targetRect, SceneObject& tutorialPanel) {
    // Copies no more than the first two children; with fewer, the smaller count keeps the index in
    // range.
    for (int i = 0; i < std::min(2, targetRect.ChildCount()); ++i) targetRect.Child(i)->CopyOnto(tutorialPanel);
}

void TestAreaControl::TestResize(const SceneObject& baseCanvas, const SceneObject& safeArea, SceneObject& myPanel) {
    // Resized before the sizes are logged, so the panel's entry already shows the new size next to
    // that of the base.
    myPanel.SetSize(baseCanvas.Size());
    const auto size = [](const SceneObject& object) { return ToText(object.Size().x) + " x " + ToText(object.Size().y) + "]"; };
    LogWarning("[Base " + size(baseCanvas) + " [Safe " + size(safeArea) + " [Panel " + size(myPanel));
}

// ---- texts and rules ----

std::string TestControl::TestFindIndex(const std::string& input) {
    // "a[X]b[X]" gives Index 1 and LastIndex 5. Text without the mark gives -1 for both, as npos
    // itself would not fit an int.
    const auto place = [](size_t at) { return ToText(at == std::string::npos ? -1 : static_cast<int>(at)); };
    return "Index " + place(input.find("[X]")) + ", LastIndex " + place(input.rfind("[X]"));
}

// Letters, and the six signs between "Z" and "a".
std::string TestControl::TestRemoveRegChar(const std::string& input) {
    std::string rest = input;
    // "a_1-B" leaves "1-": the underscore lies between the capital and the small letters, while
    // digits and the hyphen come before "A".
    std::erase_if(rest, [](char c) { return c >= 'A' && c <= 'z'; });
    return input + " >> " + rest;
}

std::string TestControl::TestParseString(const std::string& input) {
    // Finds the first run of digits, with a minus sign directly before it: "ab-12c3" gives "-12".
    // Without digits both places become the size of the input, so substr returns an empty text
    // instead of throwing.
    const size_t start = std::min(input.find_first_of("0123456789"), input.size());
    const size_t end = std::min(input.find_first_not_of("0123456789", start), input.size());
    // start > 0 has to be asked before input[start - 1] is read.
    const bool isNegative = start > 0 && start < input.size() && input[start - 1] == '-';
    return "Regex result: " + input.substr(start - isNegative, end - start + isNegative);
}

std::string TestControl::TestBitValue(int input) {
    constexpr int flags = 54;
    // 54 is 110110 in binary, so bits 1, 2, 4 and 5 are set: 4 gives True, 3 gives False. The
    // range is checked first because shifting by a negative number or by 32 and more is undefined.
    // The text shows only the lowest 17 bits of the input.
    const bool isSet = input >= 0 && input < 32 && (flags >> input & 1);
    return "[Start]" + std::bitset<17>(flags).to_string() + " [End]" + std::bitset<17>(static_cast<unsigned>(input)).to_string() +
           (isSet ? " True" : " False");
}

std::string TestControl::StringeRepTest(const std::string& input) {
    return GameText::InsertBattleSkillValues(input, SStrikeValues{.W = 4,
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

std::string TestControl::TestLocalization(const std::string& inputZH, const std::string& inputCN, const std::string& inputEN) {
    MultiLanguageString text;
    // The texts go in by position and are read back by language, so a wrong order would show in
    // the result.
    text.SetString({inputZH, inputCN, inputEN});
    return "[Get ZH " + text.GetString(LanguageE::ZH) + "]][Get CN " + text.GetString(LanguageE::CN) + "]][Get EN " +
           text.GetString(LanguageE::EN) + "]]";
}

std::string TestControl::TestJsonParse(const std::string& input, bool isCombatCharData) {
    try {
        // Only whether the text can be read matters; the object is dropped. An empty optional and
        // a thrown JsonError give different messages, and the latter brings the parser's reason.
        const bool isRead = isCombatCharData ? FromJson<CombatCharData>(input).has_value() : FromJson<CharDataRaw>(input).has_value();
        return isRead ? "Parse ended" : "[Parse Error] nothing to read";
    } catch (const JsonError& error) {
        return std::string("[Parse Error]") + error.what();
    }
}

int TestControl::TestConvertTime(const CharDataRaw& testChar, int testCount) {
    const double start = TheEngine().Clock.Seconds();
    // Each round writes the character to JSON and reads it back. The result is the time of all
    // rounds together: 200 rounds in half a second give 500.
    for (int i = 0; i < testCount; ++i) FromJson<CharDataRaw>(ToJson(testChar));
    return static_cast<int>((TheEngine().Clock.Seconds() - start) * 1000);
}

void TestControl::EnumList() {
    for (const DATAPART_CSV kind : ValuesOf<DATAPART_CSV>()) LogInfo(Name(kind));
}

void TestControl::TestSortValuePair() {
    // The two numbers of a pair rise together, so after a correct sort the logged list rises too.
    std::vector<ValuePair> pairs{{4, 40}, {2, 20}, {5, 50}, {1, 10}, {3, 30}};
    std::ranges::sort(pairs, {}, &ValuePair::Value);
    std::vector<int> subjects;
    for (const ValuePair& pair : pairs) subjects.push_back(pair.SubjectID);
    LogInfo("Sorted ValuePair: " + GameText::IntList(subjects));
}

void TestRequirementCheck::LogUnlockKeys(const CharData& charData) {
    std::string text = "Unlock Keys[" + ToText(static_cast<int>(charData.UnlockKeys.size())) + "]:";
    for (const auto& [key, value] : charData.UnlockKeys) text += "\n[" + ToText(key) + " >> " + ToText(value) + "]";
    LogInfo(text);
}

bool TestRequirementCheck::LogRequirementCheck(const GameData& data, const CharData& charData, ActionType type, int entryID) {
    // A row that does not exist counts as not passed, so an unknown entryID gives False without a
    // crash.
    const auto passes = [&](const auto* row) { return row && GameSystem::PassGeneralEventRequirements(data, charData, row->Requirements); };
    bool isPassed = false;
    if (type == ActionType::WorkHard)
        isPassed = true;
    else if (type == ActionType::GetQuest)
        isPassed = passes(data.GetQuestData(entryID));
    else if (type >= ActionType::DayEventHome && type <= ActionType::FixedEventOffice)
        isPassed = passes(data.GetEventData(entryID));
    else if (const GeneralActionData* action = data.GetGeneralActionByTypeID(type, entryID))
        isPassed = GameSystem::PassGeneralEventRequirement(data, charData, action->Requirement);
    else
        LogWarning("Undefined requirement check");
    LogWarning("[" + Name(type) + " ID:" + ToText(entryID) + "] Pass Requirement " + (isPassed ? "True" : "False"));
    return isPassed;
}

void SpriteAnimationTest::Draw(Gui& gui) {
    // The buttons come from the enumeration in the same order in each frame, which Gui needs to
    // keep its widgets. A new clip gets its button without a change here.
    for (const ActionAnimClip clip : ValuesOf<ActionAnimClip>())
        if (clip != ActionAnimClip::None && gui.Button(Name(clip))) ActionAnimation::PlayActionAnimLoop(clip, {});
}

// ---- services ----

void NetworkTest::Login() {
    NetworkManager::Instance->LoginAction([](const LoginActionReplyObj& reply) {
        // This is a reference into the reply, used only inside the callback; copy it if it has to
        // last longer.
        const dbPlayerInfo& player = reply.playerInfo;
        LogInfo(reply.Result == ResultEnum::Success ? "Login Success\nPlayer Info: \n AutoID: " + ToText(player.PLY_ID) + "\n Name " +
                                                          player.PLY_Name + "\n Stamin Full Time: " + player.PLY_FullStaminaTime.ToText()
                                                    : "Login Failed");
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
    NetworkManager::Instance->GetAvailableMail_All([](const PlayerMailReplyObj& reply) {
        // Only success is logged. Silence means another result, or that no reply has come yet.
        if (reply.Result == ResultEnum::Success) LogInfo("Get Mail All Success");
    });
}

namespace {

// Takes the note by value and fills in what all trials share, so title, channel, ID or delay set
// by a caller would be overwritten. The channel is created first, as the note refers to it by
// name. It appears after 5 seconds.
void SendNote(Notifications::Note note) {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.CreateChannel("default", "Test");
    note.Id = 1;
    note.Title = "Title";
    note.Channel = "default";
    note.DelayMilliseconds = 5000;
    notes.Schedule(note);
}

}  // namespace

// Cancels all notes first. The channel made here is not the one SendNote uses, which creates its
// own.
void LocalNotificationTest::CreateChannel() {
    Notifications& notes = *TheEngine().Services.Notifications;
    notes.CancelAll();
    notes.CreateChannel("ABC", "我好好");
}

void LocalNotificationTest::OneTime() { SendNote({.Text = "Long message text"}); }
void LocalNotificationTest::OneTimeBigIcon() { SendNote({.Text = "Long message text with big icon", .BigIcon = "app_icon"}); }
void LocalNotificationTest::OneTimeWithActions() {
    SendNote({.Text = "Long message text with actions", .Sound = "boing", .Actions = {"In Background", "In Foreground"}});
}
// The first note comes after the 5 seconds of SendNote, the next ones a minute apart until they
// are cancelled.
void LocalNotificationTest::Repeating() { SendNote({.Text = "Long message text", .RepeatMilliseconds = 60000}); }

// 1 is the ID that SendNote gives to its notes, so one call covers all of those trials; keep the
// two numbers the same.
void LocalNotificationTest::Stop() { TheEngine().Services.Notifications->Cancel(1); }

void SceneQuickStarter::CheckDuplicate() {
    std::set<int> ids;
    bool isUnique = true;
    for (const Talent& talent :
         CSVReader::ParseTalentCSV(FromBase64(GameManagerTables::LoadGameDataString(DATAPART_CSV::Talent, 1)).value_or(""))) {
        // insert tells through second whether the ID is new. Each repetition is logged, so an ID
        // that occurs three times gives two errors.
        if (ids.insert(talent.TalentID).second) continue;
        isUnique = false;
        LogError("Duplicate ID " + ToText(talent.TalentID));
    }
    if (isUnique) LogInfo("No duplicate talent id");
}

GameData SceneQuickStarter::CreateGameData() {
    VersionData tables;
    for (const DATAPART_CSV kind : ValuesOf<DATAPART_CSV>()) {
        // Kinds from PlyPartLimit on are not loaded and count as empty, which relies on the order
        // of the enumeration. Empty tables are skipped, so their part of VersionData stays at its
        // defaults.
        const std::string text = kind < DATAPART_CSV::PlyPartLimit ? GameManagerTables::LoadGameDataString(kind, 1) : "";
        if (text.empty()) continue;
        const auto [part, version] = GameManagerTables::GetGameDataPartVersion(kind);
        // ReadTablePart returns a function, which is called at once to write its part into tables.
        // GameData is built only after the loop, when all parts are in place.
        ReadTablePart(kind, text, part, version)(tables);
    }
    return GameData::Build(tables);
}

}  // namespace sorvane
