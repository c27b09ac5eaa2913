/*
 * Holds the C++ and Java sides of the JNI boundary against each other as text. One test compares
 * the native signatures found by regex in the C++ sources with those a Java helper lists for the
 * shell, in both directions. The other looks up the calls written in one C++ source among the
 * static methods of four Java classes. Each test starts JavaBridge first, because the listings are
 * themselves Java calls.
 */
#include "engine/platform/JavaBridge.h"
#include "kit/JavaMachine.h"

#include <gtest/gtest.h>

#include <dlfcn.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <regex>
#include <set>
#include <sstream>

namespace
{
using Natives = std::map<std::string, std::string>; // signatures by exported name

std::filesystem::path buildFolder()
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

Natives declaredByTheShell()
{
    const auto lines = JavaBridge::call<std::string>(
        {"org/glintbox/tests/Natives", "list", "(Ljava/lang/String;)Ljava/lang/String;"}, "",
        (buildFolder() / "shell").string());
    Natives natives;
    std::istringstream stream(lines);
    // Names and signatures come as words in turn, split at any white space, so a name without a
    // partner at the end is dropped.
    for (std::string name, signature; stream >> name >> signature;)
        natives[name] = signature;
    return natives;
}

std::string javaType(const std::string& type)
{
    static const std::map<std::string, std::string> types = {
        {"void", "V"},         {"jboolean", "Z"},
        {"jint", "I"},         {"jlong", "J"},
        {"jfloat", "F"},       {"jstring", "Ljava/lang/String;"},
        {"jbyteArray", "[B"},  {"jintArray", "[I"},
        {"jfloatArray", "[F"}, {"jobjectArray", "[Ljava/lang/Object;"},
    };
    const auto found = types.find(type);
    // The question mark cannot occur in a JVM signature, so an unlisted type makes the comparison
    // fail and names itself in the message: jobject gives "?jobject".
    return found == types.end() ? '?' + type : found->second;
}

/** As they stand in the sources: a library tells only the names. */
Natives exportedByTheCore()
{
    Natives natives;
    // Groups are the return type, the exported name and what follows the jclass parameter. For
    // "(JNIEnv* env, jclass type, jint a, jstring b)" returning void, the rest is ", jint a,
    // jstring b" and the signature "(ILjava/lang/String;)V". Only functions taking a jclass match,
    // that is static natives.
    const std::regex native(
        R"(JNIEXPORT\s+(\w+)\s+JNICALL\s+(Java_\w+)\(\s*JNIEnv\*\s*\w*,\s*jclass\s*\w*([^)]*)\))");
    const std::regex parameter(R"(,\s*(\w+))");
    // The executable has to lie two folders below the source root.
    const std::filesystem::path root = buildFolder().parent_path().parent_path();
    for (const char* folder : {"engine", "Classes"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(root / folder))
        {
            if (file.path().extension() != ".cpp")
                continue;
            std::ifstream stream(file.path());
            const std::string text(std::istreambuf_iterator<char>(stream), {});
            if (text.find("JNICALL") == std::string::npos)
                continue;
            for (std::sregex_iterator at(text.begin(), text.end(), native), none; at != none; ++at)
            {
                const std::string parameters = (*at)[3];
                std::string signature = "(";
                for (std::sregex_iterator type(parameters.begin(), parameters.end(), parameter); type != none;
                     ++type)
                    signature += javaType((*type)[1]);
                natives[(*at)[2]] = signature + ')' + javaType((*at)[1]);
            }
        }
    return natives;
}

/** What the chat window offers to the core: "name signature". */
std::set<std::string> windowMethods(const char* className)
{
    const auto lines = JavaBridge::call<std::string>(
        {"org/glintbox/tests/Natives", "listStatic", "(Ljava/lang/String;)Ljava/lang/String;"}, "",
        className);
    std::istringstream stream(lines);
    std::set<std::string> methods;
    for (std::string line; std::getline(stream, line);)
        methods.insert(line);
    return methods;
}
} // namespace

TEST(NativesTest, ShellAndCoreAgreeOnEveryNative)
{
    JavaBridge::start(JavaMachine::vm());
    Natives exported = exportedByTheCore();
    Natives declared = declaredByTheShell();
    EXPECT_GT(exported.size(), 60u);
    // declared[name] adds an empty signature for an undeclared name, which fails the comparison.
    // The names added this way all come from exported, so the second loop is not disturbed.
    for (const auto& [name, signature] : exported)
        EXPECT_TRUE(declared[name] == signature && dlsym(RTLD_DEFAULT, name.c_str()))
            << name << signature << ", in the shell " << declared[name];
    for (const auto& [name, signature] : declared)
        EXPECT_TRUE(exported.contains(name)) << name << signature << " is missing in the core";
}

TEST(NativesTest, TheCoreCallsTheChatWindowAsItIs)
{
    JavaBridge::start(JavaMachine::vm());
    // The four listings become one set, so a call passes if any of these classes offers it.
    std::set<std::string> offered = windowMethods("com.norq.chatservice.controller.ServiceInterface");
    offered.merge(windowMethods("com.norq.chatservice.controller.inputfield.InputViewServiceInterface"));
    offered.merge(windowMethods("org.tqz.QJ.QJ"));
    offered.merge(windowMethods("org.tqz.brov.ostrum.sns.FBUtil"));
    std::ifstream stream(buildFolder().parent_path().parent_path() /
                         "Classes/Ext/ChatService/ChatServiceGlintbox.cpp");
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    // The delimiter "re" is needed because the pattern itself contains a bracket followed by a
    // quote.
    const std::regex call(R"re("(\w+)",\s*"(\([^"]*\)[^"]+)")re");
    int calls = 0;
    for (std::sregex_iterator at(text.begin(), text.end(), call), none; at != none; ++at, ++calls)
        EXPECT_TRUE(offered.contains((*at)[1].str() + ' ' + (*at)[2].str())) << (*at)[0];
    // Guards against a pattern that no longer fits the source: without matches the loop would
    // check nothing and pass.
    EXPECT_GT(calls, 60);
}
