/*
 * Runs Lua text and files against the script engine and checks what crosses between the two
 * languages. A small bound class stands for the game: scripts reach it through getInstance(), and
 * the tests read back what was called and returned. Conversion of arguments and results, objects
 * that end while a script still holds them, failing scripts and the search for modules are
 * covered. Engine and bound object live on between tests, so a test undoes what it changes in
 * them.
 */
#include "engine/base/ValueDict.h"
#include "engine/node/Node.h"
#include "engine/script/ScriptBinding.h"
#include "engine/script/ScriptEngine.h"
#include "kit/Screen.h"

#include <filesystem>
#include <fstream>

/** A class of the game, bound as its own table will be. */
class Shop : public RefObject
{
public:
    // Made at the first call and kept for the rest of the process, so container and sent carry
    // over from test to test.
    static Shop* getInstance()
    {
        static auto* shop = new Shop;
        return shop;
    }
    // A script gets two results from this: the text returned and, after it, the changed key, as in
    // "text of 105 105!".
    static std::string getLang(std::string& key)
    {
        const std::string text = "text of " + key;
        key += "!";
        return text;
    }
    static int getSeconds(int seconds) { return seconds; }
    static std::string showTip(const std::string& text, std::optional<int> alignment)
    {
        return text + std::to_string(alignment.value_or(1));
    }
    Node* getContainer() { return container; }
    void sendCommand(const std::string& key, ValueDict* params)
    {
        sent = key + ":" + (params ? params->getText("id") : "none");
    }

    Node* container = nullptr;
    std::string sent;
};
// The name a script type goes by in error messages such as "'Shop' expected". The specialisation
// has to precede the first use of scriptType<Shop>.
template <>
inline constexpr const char* scriptType<Shop> = "Shop";

class ScriptTest : public Screen
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        // SetUp() runs before each test, but a static is initialised once, so the class is bound a
        // single time. The comma turns the call into a value to initialise it with.
        static const bool bound = (ScriptEngine::addBinding(
                                       [](lua_State* state)
                                       {
                                           ScriptClass<Shop>(state, "")
                                               .add<&Shop::getInstance>("getInstance")
                                               .add<&Shop::getLang>("getLang")
                                               .add<&Shop::getSeconds>("getSeconds")
                                               .add<&Shop::showTip>("showTip")
                                               .add<&Shop::getContainer>("getContainer")
                                               .add<&Shop::sendCommand>("sendCommand");
                                       }),
                                   true);
        EXPECT_TRUE(bound);
    }
    void TearDown() override
    {
        // A call that leaves something on the Lua stack would shift later ones, so the stack must
        // be empty after each test.
        EXPECT_EQ(lua_gettop(scripts->getState()), 0);
        Screen::TearDown();
    }

    /** What the expression gives, as text; an error's text when it fails. */
    std::string value(const std::string& expression)
    {
        // pcall() catches a failure, in which case the first value is the error message and no
        // longer a result. A second value is appended after a space; nil or false there is left
        // out.
        scripts->runText("function expression() local good, one, two = pcall(function() return " +
                             expression +
                             " end) return tostring(one) .. (two and ' ' .. tostring(two) or '') end",
                         "test");
        return scripts->call("expression", {}, 1)[0].text();
    }

    ScriptEngine* scripts = ScriptEngine::shared();
};

TEST_F(ScriptTest, AScriptBuildsAPanelInTheGamesContainer)
{
    ASSERT_TRUE(scripts->runText(R"(
        function build(folder, activity)
            local container = Shop:getInstance():getContainer()
            local row = Node:create()
            row:setPosition(10, 20)
            container:addChild(row, 3, 7)
            return row, folder .. activity.id, 2.5, nil, true
        end)",
                                 "main.lua"));
    Node* container = Node::create();
    Shop::getInstance()->container = container;

    // Five results are asked for, and each is read by its own kind. The nil gives a null node, and
    // the number 2.5 has no text.
    const auto results = scripts->call("build", {"lua", ScriptValue::Table{{"id", "57"}}}, 5);
    ASSERT_TRUE(results[0].node());
    EXPECT_EQ(results[0].node(), container->getChildByTag(7));
    EXPECT_EQ(results[0].node()->getPosition(), Point(10, 20));
    EXPECT_EQ(results[0].node()->getZOrder(), 3);
    EXPECT_EQ(results[1].text(), "lua57");
    EXPECT_EQ(results[2].number(), 2.5);
    EXPECT_EQ(results[2].text(), "");
    EXPECT_EQ(results[3].node(), nullptr);
    EXPECT_TRUE(results[4].flag());
}

TEST_F(ScriptTest, BoundFunctionsTestAndConvertTheirArguments)
{
    Shop* shop = Shop::getInstance();
    shop->container = nullptr;
    EXPECT_EQ(value("Shop:getLang('105')"), "text of 105 105!");
    EXPECT_EQ(value("Shop:getSeconds(-1.5)"), "-1");
    EXPECT_EQ(value("Shop:showTip('a')"), "a1");
    EXPECT_EQ(value("Shop:showTip('a', 0)"), "a0");
    EXPECT_EQ(value("Shop:getInstance():getContainer()"), "nil");
    EXPECT_EQ(value("Shop:getInstance():sendCommand('buy', nil)"), "nil");
    EXPECT_EQ(shop->sent, "buy:none");
    // value() takes an expression, so statements have to sit in a function called on the spot. The
    // number 9 arrives as the text "9".
    value("(function() local d = ValueDict:create() d:setText('id', 9) Shop:getInstance():sendCommand('buy', "
          "d) end)()");
    EXPECT_EQ(shop->sent, "buy:9");

    EXPECT_NE(value("Shop:getSeconds(1, 2)").find("error in function 'getSeconds'."), std::string::npos);
    EXPECT_NE(value("Shop:getContainer()").find("error in function 'getContainer'."), std::string::npos);
    // With a dot in place of the colon, 1 arrives where the class table belongs.
    EXPECT_NE(value("Shop.getSeconds(1)").find("'Shop' expected"), std::string::npos)
        << value("Shop.getSeconds(1)");
}

TEST_F(ScriptTest, AScriptThatKeepsADeadObjectSeesNothing)
{
    auto* node = new Node;
    Shop::getInstance()->container = node;
    ASSERT_TRUE(
        scripts->runText("kept = Shop:getInstance():getContainer() kept:setTag(5) kept:release()", "test"));
    // The script's own release() must not end the node, since its tag is still read here. The
    // release() below does, and the Lua variable then refers to an object that is gone: using it
    // is an error the script can catch.
    EXPECT_EQ(node->getTag(), 5);
    node->release();
    Shop::getInstance()->container = nullptr;
    EXPECT_NE(value("kept:getTag()").find("invalid 'self' in function 'getTag'"), std::string::npos);
    EXPECT_EQ(scripts->call("rawget", {ScriptValue::Table{}, "none"}, 1)[0].node(), nullptr);
}

TEST_F(ScriptTest, ErrorsAreLoggedWithTheirTraceAndAnswerNothing)
{
    expectLog("there is no function missing");
    expectLog("broken.lua:1:");
    expectLog("stack traceback");
    EXPECT_EQ(scripts->call("missing", {}, 2).size(), 2u);
    expectLog("there is no function strict");
    // From here even looking up an unknown global raises an error, which call() has to survive
    // while it searches for the function. The metatable comes off again below because other tests
    // use the same globals.
    scripts->runText("setmetatable(_G, {__index = function() error('undeclared') end})", "strict.lua");
    EXPECT_EQ(scripts->call("strict", {}, 1)[0].text(), "");
    scripts->runText("setmetatable(_G, nil)", "strict.lua");
    EXPECT_FALSE(scripts->runText("function (", "broken.lua"));
    ASSERT_TRUE(scripts->runText("function fails() local x = nil; return x.y end", "fails.lua"));
    EXPECT_EQ(scripts->call("fails", {}, 1)[0].text(), "");
}

TEST_F(ScriptTest, ScriptsFindEachOtherInTheSearchPaths)
{
    const auto folder = std::filesystem::temp_directory_path() / ("scripts-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    // Each stream is a temporary that closes at the end of its statement, so both files are
    // complete before the engine reads them. main.lua finds part.lua by its bare name through the
    // search path added below.
    std::ofstream(folder / "part.lua") << "return {answer = 42}";
    std::ofstream(folder / "main.lua") << "answer = require('part').answer";
    scripts->addSearchPath(folder);
    EXPECT_TRUE(scripts->runFile(folder / "main.lua"));
    EXPECT_EQ(value("answer"), "42");
    std::filesystem::remove_all(folder);
}
