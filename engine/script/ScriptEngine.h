#pragma once

#include "engine/base/RefObject.h"
#include "engine/base/WeakNode.h"

#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

struct lua_State;
class Node;

/** What a script function is called with, or answers: a text, a number, a flag, an engine object or a table.
 */
class ScriptValue
{
public:
    using Table = std::map<std::string, std::string>;

    ScriptValue() = default; // nil
    template <class T>
    requires std::is_arithmetic_v<T> ScriptValue(T number)
        : m_kind(std::is_same_v<T, bool> ? Kind::flag : Kind::number), m_number(static_cast<double>(number))
    {
    }
    ScriptValue(std::string text) : m_kind(Kind::text), m_text(std::move(text)) {}
    ScriptValue(const char* text) : m_kind(Kind::text), m_text(text ? text : "") {}
    /** Null is nil. The type name is the one that its class is registered under. */
    ScriptValue(RefObject* object, const char* type) : m_kind(Kind::object), m_object(object), m_type(type) {}
    ScriptValue(Table table) : m_kind(Kind::table), m_table(std::move(table)) {}

    /** Another kind reads as "", 0, false or null. */
    std::string text() const { return m_kind == Kind::text ? m_text : std::string(); }
    double number() const { return m_kind == Kind::number ? m_number : 0; }
    bool flag() const { return m_kind == Kind::flag && m_number != 0; }
    RefObject* object() const { return m_object.get(); }
    Node* node() const;

private:
    friend class ScriptEngine;
    enum class Kind
    {
        nil,
        text,
        number,
        flag,
        object,
        table
    };

    Kind m_kind = Kind::nil;
    double m_number = 0;
    std::string m_text;
    WeakRef<RefObject> m_object;
    const char* m_type = nullptr;
    Table m_table;
};

/**
 * Runs Lua scripts with the engine's objects bound to them. The one state is made when `shared` is first
 * called, and lives as long as the process. Only verified scripts may come here: they can do what the game
 * can.
 *
 *     ScriptEngine::shared()->runFile(mainFile);
 *     std::string tip = ScriptEngine::shared()->call("getActTips", {id}, 1)[0].text();
 */
class ScriptEngine : public RefObject
{
public:
    static ScriptEngine* shared();
    /** Whether the state exists; asking makes none. */
    static bool isStarted();

    /** More classes for scripts: opened when the state is made, or at once when it runs. */
    using Binding = void (*)(lua_State* state);
    static void addBinding(Binding binding);

    /** Where `require` looks, as "FOLDER/NAME.lua". */
    void addSearchPath(const std::string& folder);

    /** Runs a text as one chunk. An error is logged with its trace and answers false. */
    bool runText(std::string_view script, const std::string& name);
    /** False, with a log line, when the file can't be read. */
    bool runFile(const std::string& path);
    /**
     * Calls a global function. The answer always has `results` values; after an error, which is logged with
     * its trace, and for a missing function all of them are nil.
     */
    std::vector<ScriptValue> call(const std::string& function,
                                  std::initializer_list<ScriptValue> arguments = {}, int results = 0);

    lua_State* getState() const { return m_state; }

private:
    ScriptEngine();
    ~ScriptEngine() override;
    bool run(int arguments, int results, const std::string& what);
    void push(const ScriptValue& value);
    ScriptValue read(int index) const;

    lua_State* m_state;
    std::vector<std::string> m_searchPaths;
};
