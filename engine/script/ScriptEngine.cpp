/*
 * Owns the Lua state and carries calls and values between it and the engine. Making the state
 * opens the standard libraries, tolua, the engine's classes and then the registered bindings, so
 * they are there before the first script runs. Texts, files and calls by name meet in run, which
 * makes the protected call with a trace handler, while push and read turn a ScriptValue into a Lua
 * value and back. runText and call leave the Lua stack as high as they found it.
 */
#include "engine/script/ScriptEngine.h"

#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Node.h"
#include "engine/script/ScriptBinding.h"

#include <lua.hpp>

namespace
{
ScriptEngine* engine = nullptr;

// Made on first use and never freed, so addBinding works even from a static initialiser, whatever
// the order of the source files.
std::vector<ScriptEngine::Binding>& bindings()
{
    static auto* made = new std::vector<ScriptEngine::Binding>;
    return *made;
}

/** Scripts may have given their globals rules, which can fail. */
int getGlobal(lua_State* state)
{
    // Honours an __index rule of the globals table. An error in such a rule is caught by the pcall
    // in `call`.
    lua_gettable(state, LUA_GLOBALSINDEX);
    return 1;
}

/** Puts the trace behind an error's text, where the stack still stands. */
int addTrace(lua_State* state)
{
    lua_getglobal(state, "debug");
    lua_getfield(state, -1, "traceback");
    lua_pushvalue(state, 1);
    // Level 1 would be this handler itself, so the trace starts one level further out.
    lua_pushinteger(state, 2);
    lua_call(state, 2, 1);
    return 1;
}
} // namespace

Node* ScriptValue::node() const
{
    return dynamic_cast<Node*>(object());
}

ScriptEngine* ScriptEngine::shared()
{
    if (!engine)
        engine = new ScriptEngine;
    return engine;
}

bool ScriptEngine::isStarted()
{
    return engine;
}

void ScriptEngine::addBinding(Binding binding)
{
    // The constructor goes through the list just once, so a state that exists gets the binding
    // directly.
    bindings().push_back(binding);
    if (engine)
        binding(engine->m_state);
}

ScriptEngine::ScriptEngine() : m_state(luaL_newstate())
{
    luaL_openlibs(m_state);
    tolua_open(m_state);
    ScriptBinding::openEngine(m_state);
    for (const Binding binding : bindings())
        binding(m_state);
}

ScriptEngine::~ScriptEngine()
{
    lua_close(m_state);
}

void ScriptEngine::addSearchPath(const std::string& folder)
{
    if (std::find(m_searchPaths.begin(), m_searchPaths.end(), folder) != m_searchPaths.end())
        return;
    m_searchPaths.push_back(folder);
    lua_getglobal(m_state, "package");
    lua_getfield(m_state, -1, "path");
    // The newest folder is searched first: after "a" and then "b" the path begins with
    // b/?.lua;a/?.lua. The old path is copied before the pop, as Lua may free a text that has left
    // the stack.
    const std::string path = folder + "/?.lua;" + lua_tostring(m_state, -1);
    lua_pop(m_state, 1);
    lua_pushlstring(m_state, path.data(), path.size());
    lua_setfield(m_state, -2, "path");
    lua_pop(m_state, 1);
}

bool ScriptEngine::runText(std::string_view script, const std::string& name)
{
    // The @ marks the name as that of a file, so Lua's messages begin with the name and the line.
    if (luaL_loadbuffer(m_state, script.data(), script.size(), ('@' + name).c_str()) != 0)
    {
        LOG_ERROR("script: %s", lua_tostring(m_state, -1));
        lua_pop(m_state, 1);
        return false;
    }
    return run(0, 0, name);
}

bool ScriptEngine::runFile(const std::string& path)
{
    std::string script;
    return CCFileUtils::shared()->readFile(path, script) && runText(script, path);
}

std::vector<ScriptValue> ScriptEngine::call(const std::string& function,
                                            std::initializer_list<ScriptValue> arguments, int results)
{
    std::vector<ScriptValue> answer(results);
    lua_pushcfunction(m_state, getGlobal);
    lua_pushstring(m_state, function.c_str());
    // The look-up leaves one value either way, the global or the error, so one pop clears it.
    if (lua_pcall(m_state, 1, 1, 0) != 0 || !lua_isfunction(m_state, -1))
    {
        lua_pop(m_state, 1);
        LOG_ERROR("script: there is no function %s", function.c_str());
        return answer;
    }
    // Lua doesn't grow its stack for pushes from C. The spare slots also hold the trace handler
    // and the key and text of a table entry.
    luaL_checkstack(m_state, static_cast<int>(arguments.size()) + results + 8, function.c_str());
    for (const ScriptValue& argument : arguments)
        push(argument);
    if (!run(static_cast<int>(arguments.size()), results, function))
        return answer;
    // The last result lies on top, so the answer is filled from the back.
    for (int index = results - 1; index >= 0; --index)
    {
        answer[index] = read(-1);
        lua_pop(m_state, 1);
    }
    return answer;
}

/** Calls the function that lies below its arguments; of a failed one nothing is left. */
bool ScriptEngine::run(int arguments, int results, const std::string& what)
{
    const KeepAlive kept(this);
    const int function = lua_gettop(m_state) - arguments;
    lua_pushcfunction(m_state, addTrace);
    // The handler goes below the function: with two arguments in slots 2 and 3, it takes slot 1
    // and the others move up to 2, 3 and 4. That slot stays put through the call.
    lua_insert(m_state, function);
    const bool good = lua_pcall(m_state, arguments, results, function) == 0;
    if (!good)
    {
        // A script can raise a table as its error, which has no text.
        const char* text = lua_tostring(m_state, -1);
        LOG_ERROR("script: %s: %s", what.c_str(), text ? text : "an error without a text");
        lua_pop(m_state, 1);
    }
    lua_remove(m_state, function);
    return good;
}

void ScriptEngine::push(const ScriptValue& value)
{
    switch (value.m_kind)
    {
    case ScriptValue::Kind::nil:
        lua_pushnil(m_state);
        break;
    case ScriptValue::Kind::text:
        lua_pushlstring(m_state, value.m_text.data(), value.m_text.size());
        break;
    case ScriptValue::Kind::number:
        lua_pushnumber(m_state, value.m_number);
        break;
    case ScriptValue::Kind::flag:
        lua_pushboolean(m_state, value.m_number != 0);
        break;
    case ScriptValue::Kind::object:
        ScriptBinding::pushObject(m_state, value.m_object.get(), value.m_type);
        break;
    case ScriptValue::Kind::table:
        lua_newtable(m_state);
        for (const auto& [key, text] : value.m_table)
        {
            lua_pushlstring(m_state, key.data(), key.size());
            lua_pushlstring(m_state, text.data(), text.size());
            lua_rawset(m_state, -3);
        }
    }
}

ScriptValue ScriptEngine::read(int index) const
{
    switch (lua_type(m_state, index))
    {
    case LUA_TSTRING:
    {
        size_t length = 0;
        const char* text = lua_tolstring(m_state, index, &length);
        return std::string(text, length);
    }
    case LUA_TNUMBER:
        return lua_tonumber(m_state, index);
    case LUA_TBOOLEAN:
        return lua_toboolean(m_state, index) != 0;
    case LUA_TUSERDATA:
        // The type name falls back to RefObject whatever the object was pushed as; node() finds
        // the real class by its cast.
        return {ScriptBinding::toObject(m_state, index), scriptType<RefObject>};
    default:
        return {};
    }
}
