#include "foundation/AES256.h"
#include "localserver/Request.h"
#include "server/client/TableReplies.h"
#include "tables/CSVEntry.h"

// The game tables, part by part.

namespace sorvane::localserver {

using F = APIRequestFunc;

namespace {

// Lists every table of which the client lacks the part or holds another one.
Reply CheckVersions(Request& request) {
    const auto held = request.Json<OrderedMap<DATAPART_CSV, std::vector<CSVEntry>>>(1);
    OrderedMap<DATAPART_CSV, std::vector<int>> updates;
    for (const auto& [kind, part] : request.Content.In(request.Message.Language).TableParts) {
        const std::vector<CSVEntry>* entries = Find(held, kind);
        const bool isHeld = entries && !entries->empty() && entries->front().Part == 1 && entries->front().CheckSum == part.CheckSum;
        if (!isHeld) updates[kind] = {1};
    }
    return CSVLogin_ReplyObj::Write({request.Content.DataVersion}, {updates});
}

Reply SendPart(Request& request) {
    const auto& parts = request.Content.In(request.Message.Language).TableParts;
    const auto asked = request.As<GetCSVRaw_GeneralRequest>();
    const auto found = parts.find(asked.CSV);
    Require(found != parts.end() && asked.Part == 1, APIError::CSV_DataNotExist);
    TablePart part{.Version = request.Content.DataVersion.DataVersion, .Part = asked.Part, .CSV = asked.CSV};
    const Rijndael256 cipher = AES256::GenerateKey(part.Key, part.IV);
    Reply reply = BaseCSVReplyObj::Write(part);
    reply.Tail = AES256::Encrypt(cipher, found->second.Text);
    return reply;
}

// Characters have no tables of their own here.
constexpr Operation kOperations[] = {
    {F::GetCSVRaw_LoginCheckVersion, Scope::ReadsOwn, CheckVersions},
    {F::GetCSVRaw_General, Scope::ReadsOwn, SendPart},
    {F::GetCSVRaw_CheckVersion_Character, Scope::ReadsOwn,
     [](Request& r) -> Reply { return CSVLogin_ReplyObj::Write({r.Content.DataVersion}, {}); }},
    {F::GetCSVRaw_Character, Scope::ReadsOwn, [](Request& r) -> Reply { return CharacterCSVReplyObj::Write({r.Int(0)}); }},
};

}  // namespace

std::span<const Operation> TableOperations() { return kOperations; }

}  // namespace sorvane::localserver
