/*
 * Tests the partner client against a real HTTPS server that runs on a thread of the test itself.
 * Each test starts a server with its own certificate, usually tells the client to accept that
 * certificate, posts a request and then compares what the listeners heard, what the log holds and
 * what the server received. The failing cases check both sides: the listeners stay silent, and
 * where the connection must be refused no request arrives.
 */
#include "older/server/partner_client.h"

#include "engine/scene/prefab.h"
#include "older/server/ciphers.h"
#include "older/server/httplib_setup.h"
#include "older/server/https_client.h"
#include "older/shell/loading_overlay.h"
#include "support/game_test.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <filesystem>
#include <future>
#include <regex>
#include <thread>

namespace plum {

namespace {

using namespace std::chrono_literals;

/// An HTTPS server on the loopback address, with a certificate that it has signed itself.
class LoopbackServer {
public:
    // The order matters: the server takes the finished certificate, the port is bound before the
    // thread starts so that Url is known, and the constructor returns only once the server is
    // running.
    LoopbackServer(const char* certifiedName, httplib::Server::Handler answer) {
        Certify(certifiedName);
        server = std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
        server->Post("/rest", [this, answer](const httplib::Request& request, httplib::Response& response) {
            {
                // Handlers run on the server's threads while the test reads the list, so both
                // sides take the lock. It is released before answering, since an answer may take
                // long.
                const std::scoped_lock lock(mutex);
                requests.push_back(request);
            }
            answer(request, response);
        });

        port = server->bind_to_any_port("127.0.0.1");
        listener = std::jthread([this] { server->listen_after_bind(); });
        // Without a bound port the server would never run, so the loop is skipped then and doesn't
        // hang.
        while (port > 0 && !server->is_running()) {
            std::this_thread::sleep_for(1ms);
        }
    }

    // Makes the listening call return. The thread is joined right after this, when the members are
    // destroyed, and would otherwise never end.
    ~LoopbackServer() { server->stop(); }

    std::string Url() const { return fmt::format("https://127.0.0.1:{}/rest", port); }

    // Hands out a copy, so the caller can read it without holding the lock.
    std::vector<httplib::Request> Requests() {
        const std::scoped_lock lock(mutex);
        return requests;
    }

    void WriteCertificate(const std::string& path) const {
        // Freeing the handle also closes the file, so the certificate is complete on disk when
        // this returns.
        const std::unique_ptr<BIO, decltype(&BIO_free)> file(BIO_new_file(path.c_str(), "w"), &BIO_free);
        ASSERT_TRUE(file && PEM_write_bio_X509(file.get(), certificate.get()));
    }

private:
    void Certify(const char* name) {
        X509* paper = certificate.get();
        X509_set_version(paper, X509_VERSION_3);
        // Valid from an hour ago to an hour ahead, so small differences between clocks don't
        // matter.
        X509_gmtime_adj(X509_getm_notBefore(paper), -3600);
        X509_gmtime_adj(X509_getm_notAfter(paper), 3600);
        X509_set_pubkey(paper, key.get());
        X509_NAME_add_entry_by_txt(X509_get_subject_name(paper), "CN", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        // The issuer equals the subject, which is what makes the certificate self-signed.
        X509_set_issuer_name(paper, X509_get_subject_name(paper));

        X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, name);
        X509_add_ext(paper, names, -1);
        // The certificate has taken its own copy of the extension, so this one must be freed here.
        X509_EXTENSION_free(names);
        // Signing comes last, because the signature covers every field set above.
        X509_sign(paper, key.get(), EVP_sha256());
    }

    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key{EVP_EC_gen("P-256"), &EVP_PKEY_free};
    std::unique_ptr<X509, decltype(&X509_free)> certificate{X509_new(), &X509_free};
    std::mutex mutex;
    std::vector<httplib::Request> requests;
    std::unique_ptr<httplib::SSLServer> server;
    int port = 0;
    // Declared last and so destroyed first: the thread has ended before the server, the list and
    // the lock it uses go away.
    std::jthread listener;
};

class PartnerClientTest : public GameTest {
protected:
    static constexpr auto kPassPhrase = "0123456789";
    static constexpr auto kLoopback = "IP:127.0.0.1";
    /// In English: "There is a problem with the server or the internet."
    static constexpr auto kFailureLine = "서버나 인터넷에 문제가 있습니다.";
    static constexpr int kVectorSize = 32;

    // Gives the client a pass phrase and notes each answer as "id: text", so a test can compare
    // both at once.
    PartnerClientTest() {
        Client().veltoKey = kPassPhrase;
        Client().OnVeltoResponse.Add(nullptr, [this](int id, const std::string& text) {
            heard.push_back(fmt::format("{}: {}", id, text));
        });
    }

    static ZolVeltoRest& Client() { return ZolVeltoRest::Instance(); }

    static httplib::Server::Handler Answering(std::string body, int status = 200) {
        // Copies the body and status, because the handler outlives this call.
        return [=](const httplib::Request&, httplib::Response& response) {
            response.status = status;
            // Points back at the same address, so a client that followed a redirect would show up
            // as a second request.
            response.set_header("Location", "/rest");
            response.set_content(body, "text/plain");
        };
    }

    // Call this before posting. It saves the server's certificate, gives the client a web client
    // that accepts it, and points the client at the server. Each server has a new certificate and
    // port, so it has to be repeated for each one.
    void Trust(const LoopbackServer& server, std::chrono::milliseconds patience = HttpsClient::kPatience) {
        const std::string file = options.dataFolder + "/trusted.pem";
        std::filesystem::create_directories(options.dataFolder);
        server.WriteCertificate(file);
        Provide<WebClient>(std::make_shared<HttpsClient>(file, patience));
        Client().url = server.Url();
    }

    // The post is finished when the call returns, so the results can be checked at once. A failure
    // must not reach the listeners; it is only written to the log.
    void ExpectFailure() {
        Client().post(1, "ping", "{}");
        EXPECT_THAT(heard, testing::IsEmpty());
        EXPECT_TRUE(WasLogged(kFailureLine));
    }

    std::vector<std::string> heard;
};

TEST_F(PartnerClientTest, PostsAnEncipheredFormAndHandsOnTheDecipheredAnswer) {
    // Longer than one read, and a whole number of cipher blocks.
    const std::string answer(200 * kVectorSize, 'a');
    // The answer has 200 * 32 = 6400 characters. Enciphering it with the client's own pass phrase
    // lets the client read it.
    LoopbackServer server(kLoopback, Answering(ZolCrypt::AESEncrypt256(answer, kPassPhrase, kVectorSize)));
    Trust(server);

    Client().post(7, "greet", R"({"a":"🍑"})");

    EXPECT_THAT(heard, testing::ElementsAre("7: " + answer));
    const httplib::Request request = server.Requests().at(0);
    EXPECT_EQ(request.get_header_value("Content-Type"), "application/x-www-form-urlencoded");

    std::smatch parts;
    // The 10 fits the length of the JSON in UTF-16 units: eight plain characters and two units for
    // the peach. In bytes it would be 12.
    const std::regex form("serviceName=plumvista&function=greet&data=([A-Za-z0-9+/=]+)&length=10");
    ASSERT_TRUE(std::regex_match(request.body, parts, form)) << request.body;
    // Only the start is compared, since padding may follow the text after deciphering.
    EXPECT_THAT(ZolCrypt::AESDecrypt256(parts.str(1), kPassPhrase, kVectorSize),
                testing::StartsWith(R"({"a":"🍑"})"));
    // Neither the pass phrase nor the enciphered data may end up in the log.
    EXPECT_FALSE(WasLogged(kPassPhrase) || WasLogged(parts.str(1)));
}

TEST_F(PartnerClientTest, AnEmptyOrForgedAnswerStillReachesTheListeners) {
    // An empty body is reported as an error text, and one enciphered with another pass phrase
    // arrives as empty text. Unlike a failed connection, both still reach the listeners.
    for (const std::string& body : {std::string(), ZolCrypt::AESEncrypt256("forged", "other", kVectorSize)}) {
        LoopbackServer server(kLoopback, Answering(body));
        Trust(server);
        Client().post(1, "ping", "{}");
    }

    EXPECT_THAT(heard, testing::ElementsAre("1: request error : response length <= 0", "1: "));
}

TEST_F(PartnerClientTest, AnErrorStatusOrARedirectFailsAndHidesTheLoadingOverlay) {
    auto* overlay = Instantiate<Older::Loading>("older/loading");

    for (const int status : {500, 307}) {
        LoopbackServer server(kLoopback, Answering("", status));
        Trust(server);
        // Shown anew in each round, because the failure before has hidden it.
        overlay->SetShow(true, LoadingType::Icon);

        ExpectFailure();
        EXPECT_FALSE(overlay->m_isShow);
        // Exactly one request means that the error wasn't retried and the redirect wasn't
        // followed. A 307 would have repeated the post with its whole form.
        EXPECT_THAT(server.Requests(), testing::SizeIs(1));
    }
}

TEST_F(PartnerClientTest, ASilentServerIsGivenUp) {
    std::promise<void> givenUp;
    // The handler holds its answer back until the promise is kept, or for five seconds at most.
    // The future is shared because a handler must be copyable.
    LoopbackServer server(kLoopback,
                          [wait = givenUp.get_future().share()](auto&, auto&) { wait.wait_for(5s); });
    Trust(server, 300ms);

    ExpectFailure();
    // Releases the waiting handler, so that stopping the server needn't sit out the five seconds.
    givenUp.set_value();
}

TEST_F(PartnerClientTest, NothingIsSentToAServerWhoseCertificateIsNotTrusted) {
    LoopbackServer server(kLoopback, Answering(""));
    // Sets only the address and doesn't register the certificate, so the handshake has to fail
    // before any request is sent.
    Client().url = server.Url();

    ExpectFailure();
    EXPECT_THAT(server.Requests(), testing::IsEmpty());
}

TEST_F(PartnerClientTest, NothingIsSentToAServerThatIsCertifiedForAnotherName) {
    // The certificate itself is accepted here, which leaves the wrong name as the only reason to
    // refuse.
    LoopbackServer server("DNS:other.example", Answering(""));
    Trust(server);

    ExpectFailure();
    EXPECT_THAT(server.Requests(), testing::IsEmpty());
}

TEST_F(PartnerClientTest, NothingIsSentWithoutAPassPhraseOrWithoutHttps) {
    LoopbackServer server(kLoopback, Answering(""));
    Trust(server);
    // The server and its certificate are in order, so the missing pass phrase alone must stop the
    // request.
    Client().veltoKey = "";
    ExpectFailure();
    EXPECT_THAT(server.Requests(), testing::IsEmpty());

    // No address at all, plain HTTP, no scheme and no host: each must be rejected with an
    // exception.
    for (const char* url : {"", "http://127.0.0.1:1/rest", "127.0.0.1:1", "https:///rest"}) {
        EXPECT_THROW(HttpsClient().Post(url, "text/plain", "secret"), std::invalid_argument) << url;
    }
}

} // namespace

} // namespace plum
