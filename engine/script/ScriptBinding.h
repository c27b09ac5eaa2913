#pragma once

#include "engine/base/BoxedValue.h"
#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <tolua++.h>

#include <optional>
#include <string>
#include <tuple>
#include <type_traits>

class LayoutReader;
class Node;
class ParticleSystem;
class Sprite;
class SystemLabel;
class ValueArray;
class ValueDict;

/** The name that scripts know a class by. A class of the game that is bound adds its own. */
template <class T>
inline constexpr const char* scriptType = nullptr;
template <>
inline constexpr const char* scriptType<RefObject> = "RefObject";
template <>
inline constexpr const char* scriptType<Node> = "Node";
template <>
inline constexpr const char* scriptType<Sprite> = "Sprite";
template <>
inline constexpr const char* scriptType<SystemLabel> = "SystemLabel";
template <>
inline constexpr const char* scriptType<ParticleSystem> = "ParticleSystem";
template <>
inline constexpr const char* scriptType<ValueDict> = "ValueDict";
template <>
inline constexpr const char* scriptType<ValueArray> = "ValueArray";
template <>
inline constexpr const char* scriptType<LayoutReader> = "LayoutReader";

/**
 * Functions for scripts, made from static and member functions. Each tests its arguments, converts them,
 * calls the function and pushes the answer, followed by the values of the texts that the function may have
 * changed.
 *
 *     ScriptClass<LuaController>(state, "")
 *         .add<&LuaController::getLang>("getLang")
 *         .add<&LuaController::sendCMD>("sendCMD");
 */
namespace ScriptBinding
{
/** As a userdata of that type, which reads nil once the object is gone; null is nil. Keeps nothing alive. */
void pushObject(lua_State* state, RefObject* object, const char* type);
/** Null for nil, and for an object that is gone. */
RefObject* toObject(lua_State* state, int index);
[[noreturn]] void fail(lua_State* state, const char* function, tolua_Error* error);
[[noreturn]] void failSelf(lua_State* state, const char* function);

template <class T>
using Plain = std::remove_cvref_t<T>;

template <class T>
using ObjectOf = std::remove_cv_t<std::remove_pointer_t<Plain<T>>>;

template <class T>
constexpr bool isText = std::is_same_v<Plain<T>, std::string>;

/** A point or size takes two numbers, a colour three; everything else one value. Optional ones come last. */
template <class T>
constexpr int width = std::is_same_v<Plain<T>, Point> || std::is_same_v<Plain<T>, Size> ? 2
                      : std::is_same_v<Plain<T>, Color3B>                               ? 3
                                                                                        : 1;

template <class T>
constexpr bool isOptional = false;
template <class T>
constexpr bool isOptional<std::optional<T>> = true;

template <class T>
bool test(lua_State* state, int index, tolua_Error* error)
{
    if constexpr (isOptional<Plain<T>>)
        return lua_gettop(state) < index || test<typename Plain<T>::value_type>(state, index, error);
    else if constexpr (std::is_same_v<Plain<T>, bool>)
        return tolua_isboolean(state, index, 0, error);
    else if constexpr (isText<T>)
        return tolua_isstring(state, index, 0, error);
    else if constexpr (std::is_pointer_v<Plain<T>>)
        return tolua_isusertype(state, index, scriptType<ObjectOf<T>>, 0, error);
    else
    {
        for (int i = 0; i < width<T>; ++i)
        {
            if (!tolua_isnumber(state, index + i, 0, error))
                return false;
        }
        return true;
    }
}

template <class T>
Plain<T> read(lua_State* state, int index)
{
    const auto number = [&](int i) { return static_cast<float>(lua_tonumber(state, index + i)); };
    const auto byte = [&](int i) { return static_cast<uint8_t>(integerOf(lua_tonumber(state, index + i))); };
    if constexpr (isOptional<Plain<T>>)
    {
        if (lua_gettop(state) < index)
            return std::nullopt;
        return read<typename Plain<T>::value_type>(state, index);
    }
    else if constexpr (std::is_same_v<Plain<T>, bool>)
        return lua_toboolean(state, index) != 0;
    else if constexpr (isText<T>)
    {
        size_t length = 0;
        const char* text = lua_tolstring(state, index, &length);
        return text ? Plain<T>(text, length) : Plain<T>();
    }
    else if constexpr (std::is_pointer_v<Plain<T>>)
        return static_cast<Plain<T>>(toObject(state, index));
    else if constexpr (std::is_same_v<Plain<T>, Color3B>)
        return {byte(0), byte(1), byte(2)};
    else if constexpr (width<T> == 2)
        return {number(0), number(1)};
    else if constexpr (std::is_floating_point_v<Plain<T>>)
        return static_cast<Plain<T>>(lua_tonumber(state, index));
    else
        return static_cast<Plain<T>>(integerOf(lua_tonumber(state, index)));
}

/** How many values it pushed. */
template <class T>
int push(lua_State* state, const T& value)
{
    if constexpr (std::is_same_v<T, bool>)
        tolua_pushboolean(state, value);
    else if constexpr (std::is_same_v<T, std::string>)
        lua_pushlstring(state, value.data(), value.size());
    else if constexpr (std::is_same_v<T, const char*>)
        tolua_pushstring(state, value);
    else if constexpr (std::is_pointer_v<T>)
        pushObject(state, value, scriptType<ObjectOf<T>>);
    else if constexpr (std::is_same_v<T, Point>)
        return push(state, value.x) + push(state, value.y);
    else if constexpr (std::is_same_v<T, Size>)
        return push(state, value.width) + push(state, value.height);
    else
        tolua_pushnumber(state, static_cast<lua_Number>(value));
    return 1;
}

/** A text that the function may change is answered as well. */
template <class T>
int pushChanged(lua_State* state, const std::string& value)
{
    return std::is_same_v<T, std::string&> ? push(state, value) : 0;
}
template <class T, class Other>
int pushChanged(lua_State*, const Other&)
{
    return 0;
}

template <class Function>
struct Shape;
template <class Result, class... Args>
struct Shape<Result (*)(Args...)>
{
    using Class = void;
    using Answer = Result;
    using Arguments = std::tuple<Args...>;
};
template <class Result, class T, class... Args>
struct Shape<Result (T::*)(Args...)> : Shape<Result (*)(Args...)>
{
    using Class = T;
};
template <class Result, class T, class... Args>
struct Shape<Result (T::*)(Args...) const> : Shape<Result (*)(Args...)>
{
    using Class = T;
};

/** Takes the object out of the arguments of a free function that stands for a member. */
template <class Arguments>
struct WithoutSelf;
template <class Self, class... Args>
struct WithoutSelf<std::tuple<Self, Args...>>
{
    using Arguments = std::tuple<Args...>;
};

enum class Form
{
    ofClass,  // Class:function(...)
    ofObject, // object:function(...)
    ofObjectFree
};

/** What is bound: a member or static function, or a lambda without captures. */
template <auto theFunction>
struct Named
{
    static constexpr auto function = theFunction;
    using Type = decltype(theFunction);
};
template <class Lambda>
struct Unnamed
{
    static constexpr Lambda function{};
    using Type = decltype(+Lambda{});
};

template <class Bound, Form form, class Self, class... Args>
int call(lua_State* state, const char* name, std::tuple<Args...>*)
{
    using Result = typename Shape<typename Bound::Type>::Answer;

    tolua_Error error = {};
    int next = 2;
    const bool fits = (form == Form::ofClass ? tolua_isusertable(state, 1, scriptType<Self>, 0, &error)
                                             : tolua_isusertype(state, 1, scriptType<Self>, 0, &error)) &&
                      ([&] {
                          const int at = next;
                          next += width<Args>;
                          return test<Args>(state, at, &error);
                      }() && ...) &&
                      tolua_isnoobj(state, next, &error);
    if (!fits)
        fail(state, name, &error);
    Self* self = nullptr;
    if constexpr (form != Form::ofClass)
    {
        self = static_cast<Self*>(toObject(state, 1));
        if (!self)
            failSelf(state, name);
    }

    next = 2;
    // Braces keep the order of the arguments.
    std::tuple<Plain<Args>...> values{[&]
                                      {
                                          const int at = next;
                                          next += width<Args>;
                                          return read<Args>(state, at);
                                      }()...};
    const int before = lua_gettop(state);
    std::apply(
        [&](auto&... each)
        {
            const auto invoke = [&]() -> Result
            {
                if constexpr (form == Form::ofClass)
                    return Bound::function(each...);
                else if constexpr (form == Form::ofObject)
                    return (self->*Bound::function)(each...);
                else
                    return Bound::function(self, each...);
            };
            if constexpr (std::is_void_v<Result>)
                invoke();
            else
                push<Plain<Result>>(state, invoke());
            (pushChanged<Args>(state, each), ...);
        },
        values);
    return lua_gettop(state) - before;
}

template <class Bound, Form form, class Self>
int entry(lua_State* state)
{
    using All = typename Shape<typename Bound::Type>::Arguments;
    const char* name = lua_tostring(state, lua_upvalueindex(1));
    if constexpr (form == Form::ofObjectFree)
        return call<Bound, form, Self>(state, name,
                                       static_cast<typename WithoutSelf<All>::Arguments*>(nullptr));
    else
        return call<Bound, form, Self>(state, name, static_cast<All*>(nullptr));
}

void addFunction(lua_State* state, const char* name, lua_CFunction function);
/** The classes of the engine. */
void openEngine(lua_State* state);
} // namespace ScriptBinding

/** Registers one class: open it, add its functions, let it go out of scope. `base` is a type name or "". */
template <class T>
class ScriptClass
{
public:
    ScriptClass(lua_State* state, const char* base) : m_state(state)
    {
        tolua_usertype(state, scriptType<T>);
        tolua_module(state, nullptr, 0);
        tolua_beginmodule(state, nullptr);
        tolua_cclass(state, scriptType<T>, scriptType<T>, base, nullptr);
        tolua_beginmodule(state, scriptType<T>);
    }
    ~ScriptClass()
    {
        tolua_endmodule(m_state);
        tolua_endmodule(m_state);
    }
    ScriptClass(const ScriptClass&) = delete;
    ScriptClass& operator=(const ScriptClass&) = delete;

    /** A static function is called on the class, a member function on an object. */
    template <auto function>
    ScriptClass& add(const char* name)
    {
        using namespace ScriptBinding;
        constexpr Form form =
            std::is_member_function_pointer_v<decltype(function)> ? Form::ofObject : Form::ofClass;
        addFunction(m_state, name, entry<Named<function>, form, T>);
        return *this;
    }
    /** Adds a lambda as a function of the class. */
    template <class Lambda>
    ScriptClass& add(const char* name, Lambda)
    {
        using namespace ScriptBinding;
        addFunction(m_state, name, entry<Unnamed<Lambda>, Form::ofClass, T>);
        return *this;
    }
    /** A lambda that stands for a member function: it takes the object first. */
    template <class Lambda>
    ScriptClass& addMember(const char* name, Lambda)
    {
        using namespace ScriptBinding;
        addFunction(m_state, name, entry<Unnamed<Lambda>, Form::ofObjectFree, T>);
        return *this;
    }

private:
    lua_State* m_state;
};
