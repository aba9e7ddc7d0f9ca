#include "game/GameManager.h"
#include "game/session/handlers/signInHandlers.h"
#include "testing/DeviceTest.h"

namespace {

using SignInTest = DeviceTest;

TEST_F(SignInTest, requestCarriesCredentials)
{
    const struct {
        const char* name;
        Edition edition;
        std::optional<std::uint64_t> id;
        std::optional<std::string> password;
        const char* fields; // expected request fields, excluding device details
        bool canBeFirstSession;
    } cases[]{
        {"new guest", Edition::google, {}, {}, "new password", true},
        {"new guest whose first sign-in reply was lost", Edition::google, {}, "secret hash", "password",
            true},
        {"returning guest", Edition::ios, 7, "secret hash", "id password", false},
        {"id without a password", Edition::amazon, 7, {}, "new password", true},
        {"player on the web page", Edition::canvas, 7, "secret hash", "social", true},
        {"standalone edition", Edition::standalone, 7, "secret hash", "id password", false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        start(each.edition);
        gameManager()->setPlayerId(each.id);
        gameManager()->setPwdHash(each.password);
        gameManager()->setFacebookId("100");
        gameManager()->setAccessToken("social token");
        const protocol::SignInMessage request = createSignInMessage();

        std::string fields;
        const auto add = [&fields](const char* field) {
            fields += (fields.empty() ? "" : " ") + std::string(field);
        };
        if (request.has_player_id())
            add("id");
        if (request.has_pwd_hash())
            add(request.pwd_hash() == each.password ? "password" : "new password");
        if (request.has_facebook_id_string() && request.has_access_token())
            add("social");
        EXPECT_EQ(fields, each.fields);
        if (fields == "new password") {
            EXPECT_FALSE(gameManager()->playerId()) << "the reply brings the new guest's id";
        }
        EXPECT_EQ(gameManager()->canBeFirstSession(), each.canBeFirstSession);
        EXPECT_FALSE(request.session_id().empty());
        EXPECT_TRUE(request.has_device_id() && !request.has_tracking_data());
    }
}

}
