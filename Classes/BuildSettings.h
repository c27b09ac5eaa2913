#pragma once

/**
 * What a release sets for its own services. The shell may ask for these before any file can be read; the game
 * servers' addresses are in "local/game_config.xml".
 */
namespace BuildSettings
{
// Shared with the game server, which checks "SecurityCode" with it.
constexpr const char* loginSalt = "5f1d7a3be02c49968d4b7c1ea6f03528";

// The services behind the store and the accounts.
constexpr const char* storePublicKey =
    "MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEAsBnHNPVz1EE4mTK7oqIXareUXYF5xeJgzv2i"
    "hqEC5hT78/5kCDOFYE4m2YLh2IdKDMOKwkFmJeLLeRB0VfpUtp8kXUoJf83U24WQEGhwIzkjafhwuIZ7"
    "QQgHFTcEKjvJBTVHqJX+cmr6ms6OYObgEQSedN3r0S6CV68p962Tphcc+9N/XJfDzPKfI/qthedXMOrP"
    "jkRo6lBvPJxVvcJXtPn2DZKSjh48/mnAlJNm86QfK4wc9cos9+WCv4Jz52gvkUkwnYjJPb/K6T83XhGe"
    "qVPqoRG5k/sGF6bhEj+74hlx4BYr4V3OfTeAzPzooWxCldRBAFqrqNctxuYKvQQeAwIDAQAB";
constexpr const char* paymentCallbackUrl = "http://pay.game.test:8080/gameservice/paymentcallback";
constexpr const char* accountUrl = "http://account.game.test";
constexpr const char* imageUrl = "http://image.game.test";           // of pictures that are shared
constexpr const char* socialUrl = "https://graph.game.test";         // the social network's public pictures
constexpr const char* storePageUrl = "https://store.game.test/game"; // where friends find the game
constexpr const char* twitterUrl = "https://news.game.test";
constexpr const char* fanPageUrl = "http://www.game.test/community";

// The domains under which the game servers' names lie, and where trouble with them is reported.
constexpr const char* mainDomain = ".game.test";
constexpr const char* alternateDomain = ".game.test";
constexpr const char* crashReportUrl = "http://crash.game.test:8082/client/crash";

// The page on which customer service looks at a player.
constexpr const char* adminPageUrl = "http://admin.game.test/qjadmin/admin/admincp.php";

// Advertising partners, who hear of a new player; empty without them.
constexpr const char* dbmUrl = "";
constexpr const char* tencentUrl = "";
constexpr const char* tencentSignKey = "";
constexpr const char* tencentScrambleKey = "";
} // namespace BuildSettings
