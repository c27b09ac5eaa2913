#include "engine/script/ScriptBinding.h"

#include <unordered_map>

namespace
{
/** The registry's key of the table that finds an object's userdata by its address; weak. */
const char pushedObjects = 0;

/** Where each userdata that lives holds its object. */
std::unordered_map<RefObject*, RefObject**>& holders()
{
    static auto* made = new std::unordered_map<RefObject*, RefObject**>;
    return *made;
}

/** Scripts that still hold the object see nothing: its address may soon belong to another one. */
const Registrations& tracked()
{
    static const Registrations made(
        [](RefObject* object)
        {
            const auto found = holders().find(object);
            if (found == holders().end())
                return;
            *found->second = nullptr;
            holders().erase(found);
        });
    return made;
}

int collected(lua_State* state)
{
    auto* holder = static_cast<RefObject**>(lua_touserdata(state, 1));
    const auto found = holders().find(*holder);
    if (found != holders().end() && found->second == holder)
        holders().erase(found);
    return 0;
}

void pushTable(lua_State* state)
{
    lua_pushlightuserdata(state, const_cast<char*>(&pushedObjects));
    lua_rawget(state, LUA_REGISTRYINDEX);
    if (lua_istable(state, -1))
        return;
    lua_pop(state, 1);
    lua_newtable(state);
    lua_newtable(state);
    lua_pushliteral(state, "v");
    lua_setfield(state, -2, "__mode");
    lua_setmetatable(state, -2);
    lua_pushlightuserdata(state, const_cast<char*>(&pushedObjects));
    lua_pushvalue(state, -2);
    lua_rawset(state, LUA_REGISTRYINDEX);
}

void setType(lua_State* state, const char* type)
{
    luaL_getmetatable(state, type);
    lua_pushcfunction(state, collected);
    lua_setfield(state, -2, "__gc");
    lua_setmetatable(state, -2);
}
} // namespace

void ScriptBinding::pushObject(lua_State* state, RefObject* object, const char* type)
{
    if (!object)
    {
        lua_pushnil(state);
        return;
    }
    pushTable(state);
    lua_pushlightuserdata(state, object);
    lua_rawget(state, -2);
    if (toObject(state, -1) == object)
    {
        // Known by a base class so far: from now on it can do more.
        tolua_Error error;
        if (!tolua_isusertype(state, lua_gettop(state), type, 0, &error))
            setType(state, type);
    }
    else
    {
        lua_pop(state, 1);
        auto* holder = static_cast<RefObject**>(lua_newuserdata(state, sizeof(RefObject*)));
        *holder = object;
        setType(state, type);
        lua_pushvalue(state, TOLUA_NOPEER);
        lua_setfenv(state, -2);
        lua_pushlightuserdata(state, object);
        lua_pushvalue(state, -2);
        lua_rawset(state, -4);
        holders()[object] = holder;
        tracked().mark(object);
    }
    lua_remove(state, -2);
}

RefObject* ScriptBinding::toObject(lua_State* state, int index)
{
    // Other libraries have userdata of their own.
    auto* holder = static_cast<RefObject**>(lua_touserdata(state, index));
    if (!holder || lua_objlen(state, index) != sizeof(RefObject*))
        return nullptr;
    const auto found = holders().find(*holder);
    return found != holders().end() && found->second == holder ? *holder : nullptr;
}

void ScriptBinding::fail(lua_State* state, const char* function, tolua_Error* error)
{
    lua_pushfstring(state, "#ferror in function '%s'.", function);
    tolua_error(state, lua_tostring(state, -1), error);
    std::abort(); // an error never returns
}

void ScriptBinding::failSelf(lua_State* state, const char* function)
{
    luaL_error(state, "invalid 'self' in function '%s'", function);
    std::abort();
}

void ScriptBinding::addFunction(lua_State* state, const char* name, lua_CFunction function)
{
    lua_pushstring(state, name);
    lua_pushstring(state, name); // the function knows its name, for its errors
    lua_pushcclosure(state, function, 1);
    lua_rawset(state, -3);
}
