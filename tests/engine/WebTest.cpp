// Requests to a small server of our own, and answers that come late.

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "World.h"
#include "engine/WebRequests.h"

namespace sorvane {
namespace {

// Answers by the path that is asked for, one request after another.
class SmallServer {
public:
    SmallServer() {
        // The port stays zero, so the system picks a free one and parallel test runs do not
        // collide. getsockname reads the chosen port back for Address.
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&address), length) != 0 || listen(socket_, 8) != 0)
            throw std::runtime_error("no socket");
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &length);
        Address = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        // The thread starts last, when the socket already listens. A client that connects before
        // the first accept waits in the queue.
        thread_ = std::thread([this] { Run(); });
    }
    // The order matters: shutdown wakes the blocked accept with an error, which ends Run, and the
    // descriptor is closed only once the thread has stopped using it.
    ~SmallServer() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }

    std::string Address;

private:
    void Run() {
        // Closing the client is the loop's step expression, so each continue below closes it as
        // well.
        for (int client; (client = accept(socket_, nullptr, nullptr)) >= 0; close(client)) {
            std::string request(4096, '\0');
            // A failed read returns -1, which is raised to 0 and leaves an empty request instead
            // of a huge size.
            request.resize(static_cast<size_t>(std::max<ssize_t>(0, read(client, request.data(), request.size()))));
            // In "GET /list?Region=zh HTTP/1.1" the first space is at 3 and " HTTP" at 19, so 19 -
            // 3 - 1 = 15 characters are taken from position 4.
            const std::string path = request.substr(request.find(' ') + 1, request.find(" HTTP") - request.find(' ') - 1);
            // The default body is method and path, "GET/new" for instance, so a test can see which
            // request arrived last after a redirect.
            std::string head = "200 OK", body = request.substr(0, request.find(' ')) + path;
            // The 4 skips the blank line between headers and body, so the form comes back just as
            // it was encoded.
            if (path == "/form") body = request.substr(request.find("\r\n\r\n") + 4);
            if (path == "/lost") head = "404 Not Found";
            if (path == "/moved") head = "302 Found\r\nLocation: /new";
            if (path == "/trap") head = "302 Found\r\nLocation: file:///etc/hostname";
            // The connection closes without a single byte of answer.
            if (path == "/never") continue;
            const std::string answer =
                "HTTP/1.1 " + head + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
            if (write(client, answer.data(), answer.size()) < 0) continue;
        }
    }

    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread_;
};

struct Web : testing::Test, World {
    // As a member, the server is destroyed before the World base, so the engine closes when its
    // server is already gone.
    SmallServer Server;

    // A proxy named in the environment could otherwise take the requests meant for this machine.
    Web() { setenv("no_proxy", "127.0.0.1", true); }

    // Answers are handed out by frames, so waiting has to advance the engine; the sleep gives the
    // server thread real time. It gives up after 5000 turns, at least five seconds, and the last
    // check counts a condition met in the final turn.
    bool WaitFor(const std::function<bool()>& condition) {
        for (int i = 0; i < 5000 && !condition(); ++i) {
            Engine.Advance(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return condition();
    }
};

TEST_F(Web, AnswersOrSaysWhatWentWrong) {
    const WebRequests::Form form{{"name", "李 & son"}, {"empty", ""}};
    // Status 0 means that no HTTP answer came. A 404 keeps its status and body but still counts as
    // an error. A redirect to another path is followed, while one to a file address ends as 302
    // with no body. In the form, 李 becomes its three UTF-8 bytes, a space becomes %20, and an
    // empty value keeps its "empty=".
    const struct {
        std::string Address;
        const WebRequests::Form* Form;
        int Status;
        bool IsFine;
        std::string Body;
    } cases[] = {
        {Server.Address + "/list?Region=zh", nullptr, 200, true, "GET/list?Region=zh"},
        {Server.Address + "/form", &form, 200, true, "name=%E6%9D%8E%20%26%20son&empty="},
        {Server.Address + "/moved", nullptr, 200, true, "GET/new"},
        {Server.Address + "/lost", nullptr, 404, false, "GET/lost"},
        {Server.Address + "/never", nullptr, 0, false, ""},
        {Server.Address + "/trap", nullptr, 302, false, ""},
        {"file:///etc/hostname", nullptr, 0, false, ""},
        {"ftp://127.0.0.1/", nullptr, 0, false, ""},
        {"", nullptr, 0, false, ""},
    };
    size_t answers = 0;
    for (const auto& test : cases) {
        // The thread id is taken when the lambda is made, so it is the test's own thread; an
        // answer given on a worker thread would fail the check.
        const auto check = [&test, &answers, here = std::this_thread::get_id()](const WebAnswer& answer) {
            SCOPED_TRACE(test.Address);
            ++answers;
            EXPECT_EQ(answer.Status, test.Status);
            EXPECT_EQ(answer.Error.empty(), test.IsFine) << answer.Error;
            EXPECT_EQ(answer.Body, test.Body);
            EXPECT_EQ(std::this_thread::get_id(), here);
        };
        test.Form ? Engine.Web.Post(test.Address, *test.Form, check) : Engine.Web.Get(test.Address, check);
    }
    // Even an address that can be refused at once must not call back from inside Get or Post.
    EXPECT_EQ(answers, 0u);
    EXPECT_TRUE(WaitFor([&] { return answers == std::size(cases); }));
}

TEST_F(Web, StoppedRequestsNeverAnswer) {
    std::string answered;
    const auto note = [&answered](const char* name) { return [&answered, name](const WebAnswer&) { answered += name; }; };
    const int one = Engine.Web.Get(Server.Address + "/", note("one"));
    Engine.Web.Get(Server.Address + "/", note("two"));
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // they have come back, but no frame was run
    // Stopping has to drop an answer that has arrived but has not been handed out yet.
    Engine.Web.Stop(one);
    EXPECT_TRUE(WaitFor([&] { return !answered.empty(); }));
    Engine.Web.Get(Server.Address + "/", note("three"));
    Engine.Web.StopAll();
    // The id is long finished; stopping it again must do nothing.
    Engine.Web.Stop(one);
    Engine.Web.Get(Server.Address + "/", note("four"));
    // The server answers in turn, so "three" would have had its chance before "four". The exact
    // text shows that neither "one" nor "three" was heard.
    EXPECT_TRUE(WaitFor([&] { return answered == "twofour"; }));
}

TEST_F(Web, AGameMayCloseWhileItAsks) {
    // The test ends with both requests open, and neither may answer while the fixture is torn
    // down. Names under .invalid are reserved and never resolve, so the second has no server to
    // reach.
    Engine.Web.Get(Server.Address + "/", [](const WebAnswer&) { FAIL(); });
    Engine.Web.Get("http://name.invalid/", [](const WebAnswer&) { FAIL(); });
}

}  // namespace
}  // namespace sorvane
