/*
 * Checks the ground the engine stands on: reference counts, pools and weak references, work handed
 * to the GL thread, number reading, boxed values, containers, property lists, geometry and the
 * log. Lifetimes are observed through Mortal, which counts its destructions in an integer of the
 * test, and log output through Listening, which collects lines while it is in scope. Many tests
 * run a table of inputs and name the failing one in the message.
 */
#include "engine/base/BoxedValue.h"
#include "engine/base/GLThread.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/ReadReal.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/base/WeakNode.h"

#include <gmock/gmock.h>

#include <thread>

using testing::ElementsAre;

namespace
{
/** Counts its ends, and does something of the test's choice in its destructor. */
class Mortal : public RefObject
{
public:
    // The counter is held by reference and must outlive the object, also when a pool or the GL
    // thread destroys it later.
    explicit Mortal(int& deaths, std::function<void(Mortal*)> lastWords = {})
        : m_deaths(deaths), m_lastWords(std::move(lastWords))
    {
    }
    ~Mortal() override
    {
        // Counted before the function runs, so that what the function does, even retaining the
        // dying object, happens with this death already on record.
        ++m_deaths;
        if (m_lastWords)
            m_lastWords(this);
    }

private:
    int& m_deaths;
    std::function<void(Mortal*)> m_lastWords;
};

std::vector<std::string> keysOf(const ValueDict& dict)
{
    std::vector<std::string> keys;
    for (const auto& entry : dict)
        keys.push_back(entry.key);
    return keys;
}

/** The log lines of a scope. */
struct Listening
{
    // The sink gets the address of this object, so it must stay where it is. The destructor clears
    // the sink instead of restoring an earlier one, so two of these must not be nested.
    Listening()
    {
        Log::setSink([](LogLevel, const char* text, void* to)
                     { static_cast<Listening*>(to)->lines.push_back(text); },
                     this);
    }
    ~Listening() { Log::setSink(nullptr, nullptr); }
    std::vector<std::string> lines;
};
} // namespace

TEST(RefObjectTest, AnObjectThatRetainsAndReleasesItselfWhileDyingDiesOnce)
{
    int deaths = 0;
    // KeepAlive takes the count up and down again inside the destructor. If that second fall to
    // zero deleted the object too, deaths would be 2.
    auto* object = new Mortal(deaths, [](Mortal* dying) { KeepAlive again(dying); });
    object->release();
    EXPECT_EQ(deaths, 1);
}

TEST(RefObjectTest, CopiesHaveACountOfTheirOwn)
{
    RefObject record;
    // The record now stands at 2. A copy or an assignment that took the count along would show 2
    // and wait for a release that nobody owes it.
    record.retain();
    const RefObject copied(record);
    EXPECT_EQ(copied.retainCount(), 1u);
    RefObject other;
    other = record;
    EXPECT_EQ(other.retainCount(), 1u);
}

// The inner pool is the innermost until its scope closes, and its end destroys the first object.
// In the second half one object autoreleases another from its destructor, while the outer pool is
// draining: the drain has to go on until nothing is left, which brings deaths from 1 to 3.
TEST(RefObjectTest, TheInnermostPoolTakesWhatIsAutoreleasedUntilItDrains)
{
    int deaths = 0;
    AutoreleasePool outer;
    {
        AutoreleasePool inner;
        (new Mortal(deaths))->autorelease();
        EXPECT_EQ(deaths, 0);
    }
    EXPECT_EQ(deaths, 1);

    // What dies in the drain may leave more behind.
    (new Mortal(deaths, [&](Mortal*) { (new Mortal(deaths))->autorelease(); }))->autorelease();
    outer.drain();
    EXPECT_EQ(deaths, 3);
}

TEST(RefObjectTest, AWorkerReleasesWhatTheGameKeepsNotesOnOnTheGLThread)
{
    int deaths = 0;
    std::thread::id place;
    auto* object = new Mortal(deaths, [&](Mortal*) { place = std::this_thread::get_id(); });
    // This weak reference is what makes the difference: the worker's pool gives up the last
    // reference, but destruction waits for the GL thread. After the join the object is still
    // there, and the drain on this thread destroys it and clears the reference.
    WeakRef<RefObject> seen(object);
    std::thread(
        [&]
        {
            AutoreleasePool pool;
            object->autorelease();
        })
        .join();
    EXPECT_EQ(seen.get(), object);
    GLThread::drain();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(place, std::this_thread::get_id());
    EXPECT_FALSE(seen);
}

// Four weak references watch one object. One dies early and one is pointed elsewhere, and neither
// may disturb the remaining two, which must read null once the object is gone.
TEST(WeakNodeTest, EveryReferenceReadsNothingAfterTheObjectsEnd)
{
    int deaths = 0;
    auto* object = new Mortal(deaths);
    WeakRef<RefObject> first(object);
    WeakRef<RefObject> last(object);
    {
        const WeakRef<RefObject> middle(last); // its end must leave the others alone
        WeakRef<RefObject> moved(object);
        moved = nullptr;
    }
    object->release();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(first.get(), nullptr);
    EXPECT_EQ(last.get(), nullptr);

    WeakRef<RefObject> byValue;
    {
        // An object on the stack ends without a release, so clearing weak references has to be
        // part of its destruction and not of the count reaching zero.
        RefObject record;
        byValue = &record;
    }
    EXPECT_EQ(byValue.get(), nullptr);
}

// From the worker both calls are queued, so nothing has run before the drain. The first function
// queues 3 while the drain is under way, and that waits for the next one: 1, 2. On the GL thread
// runOrPost runs at once, so 0 comes ahead of the waiting 3.
TEST(GLThreadTest, PostedFunctionsRunInOrderOnceAndLaterOnesNextTime)
{
    std::vector<int> calls;
    std::thread(
        [&]
        {
            EXPECT_FALSE(GLThread::isCurrent());
            GLThread::runOrPost(
                [&]
                {
                    calls.push_back(1);
                    GLThread::post([&] { calls.push_back(3); });
                });
            GLThread::post([&] { calls.push_back(2); });
        })
        .join();
    EXPECT_TRUE(calls.empty());
    GLThread::drain();
    EXPECT_THAT(calls, ElementsAre(1, 2));
    GLThread::runOrPost([&] { calls.push_back(0); });
    GLThread::drain();
    EXPECT_THAT(calls, ElementsAre(1, 2, 0, 3));
}

TEST(ReadRealTest, ARealNumberEndsWhereItsTextDoes)
{
    // The length is the number of characters used, and 0 means that no number was found and the
    // value was left alone, hence the 7. An exponent without digits is not part of the number: 2em
    // uses one character. In the long row 47 decimals and e47 cancel out to 1, so the small digits
    // must not be lost before the exponent is applied.
    const struct
    {
        const char* text;
        size_t length;
        double value;
    } cases[] = {
        {"0.1", 3, 0.1},
        {"-12.75,3", 6, -12.75},
        {".5}", 2, 0.5},
        {"3.", 2, 3},
        {"1.2.3", 3, 1.2},
        {"1700000000123.0625", 18, 1700000000123.0625},
        {"-1.5e3", 6, -1500},
        {"25E-1x", 5, 2.5},
        {"2em", 1, 2},
        {"2e+-3", 1, 2},
        {"0.00000000000000000000000000000000000000000000001e47", 52, 1},
        {"1e99999999999999999999", 22, std::numeric_limits<double>::infinity()},
        {"1e-99999999999999999999", 23, 0},
        {"", 0, 7},
        {"-", 0, 7},
        {".e1", 0, 7},
        {"+1", 0, 7},
        {"inf", 0, 7},
    };
    for (const auto& one : cases)
    {
        double value = 7;
        EXPECT_EQ(readReal(one.text, value), one.length) << one.text;
        EXPECT_EQ(value, one.value) << one.text;
    }
}

TEST(ReadRealTest, NumbersOfAListFillTheirPlacesUpToTheFirstGap)
{
    // A number counts if a comma parts it from the one before; an opening bracket is accepted at
    // the front but not later, so 1,(2 stops after one. Places that are not reached keep their 7,
    // and a fourth number is ignored as there are three places. A plus sign is taken here, though
    // readReal alone refuses it.
    const struct
    {
        const char* text;
        size_t count;
        std::array<float, 3> values;
    } cases[] = {
        {"(1.5,-2)", 2, {1.5f, -2, 7}},
        {" { 1 , +0.25, 3e1 , 4}", 3, {1, 0.25f, 30}},
        {"4,4,4", 3, {4, 4, 4}},
        {"1 2", 1, {1, 7, 7}},
        {"1,(2", 1, {1, 7, 7}},
        {"(,2)", 0, {7, 7, 7}},
        {"", 0, {7, 7, 7}},
    };
    for (const auto& one : cases)
    {
        std::array<float, 3> values{7, 7, 7};
        EXPECT_EQ(readReals(one.text, {&values[0], &values[1], &values[2]}), one.count) << one.text;
        EXPECT_EQ(values, one.values) << one.text;
    }
}

TEST(BoxedValueTest, TextsGiveTheNumberOfTheirLeadingDigits)
{
    // The whole number is cut towards zero and held at the limit of its type when it is too large.
    // Truth goes by the text and not by the number: empty, 0 and false are false, while 00 and x9
    // are true although they read as 0.
    const struct
    {
        const char* text;
        long long whole;
        double real;
        bool yes;
    } cases[] = {
        {"", 0, 0, false},
        {"12", 12, 12, true},
        {" -7.5 gold", -7, -7.5, true},
        {"+3", 3, 3, true},
        {"1500000000000", 1500000000000, 1.5e12, true},
        {"99999999999999999999", LLONG_MAX, 1e20, true},
        {"0.25", 0, 0.25, true},
        {"x9", 0, 0, true},
        {"nan", 0, 0, true},
        {"00", 0, 0, true},
        {"0", 0, 0, false},
        {"false", 0, 0, false},
    };
    for (const auto& one : cases)
    {
        const BoxedText text(one.text);
        EXPECT_EQ(text.longValue(), one.whole) << one.text;
        EXPECT_EQ(text.doubleValue(), one.real) << one.text;
        EXPECT_EQ(text.boolValue(), one.yes) << one.text;
    }
    EXPECT_EQ(wholeOf(" -7.5 gold"), -7);
    // wholeOf gives an int and stops at its limits: 3000000000 is above 2147483647 and becomes
    // INT_MAX.
    EXPECT_EQ(wholeOf("3000000000"), INT_MAX);
    EXPECT_EQ(wholeOf("-99999999999999999999"), INT_MIN);
    EXPECT_EQ(BoxedDouble(1e300).longValue(), LLONG_MAX);
    EXPECT_TRUE(BoxedDouble(0.5).boolValue());
    EXPECT_EQ(BoxedDouble(0.1).toText(), "0.1");
    EXPECT_EQ(BoxedByte(-5).toText(), "-5");
    EXPECT_EQ(BoxedIntArray({1, -2}).toText(), "1,-2");
}

TEST(ValueDictTest, KeepsTheOrderOfInsertionThroughChangesAndRemovals)
{
    ValueDict dict;
    for (int number = 0; number < 100; ++number)
        dict.set(std::to_string(number), number);
    // Setting a key that exists changes the value and keeps its place, so 5 stays in front of 30,
    // 55 and 80. The key 0 is removed in the loop and set afterwards, so it counts as new and goes
    // to the end.
    dict.set("5", "five");
    for (int number = 0; number < 100; ++number)
    {
        if (number % 25 != 5)
            dict.remove(std::to_string(number));
    }
    dict.set("0", 1.5);
    EXPECT_THAT(keysOf(dict), ElementsAre("5", "30", "55", "80", "0"));
    EXPECT_EQ(dict.getText("5"), "five");
    EXPECT_EQ(dict.getInt("80"), 80);
    EXPECT_EQ(dict.getInt("81", -1), -1);
    EXPECT_EQ(dict.getText("81"), "");
    EXPECT_FALSE(dict.has("81"));

    int field = 7;
    EXPECT_FALSE(dict.read("absent", field));
    EXPECT_EQ(field, 7);
    EXPECT_TRUE(dict.read("30", field));
    EXPECT_EQ(field, 30);
}

TEST(ValueDictTest, RemovalsKeepEveryOtherKeyFindable)
{
    // Against a plain map, with many clashes in the index.
    ValueDict dict;
    std::map<long long, int> expected;
    unsigned random = 1;
    for (int step = 0; step < 20000; ++step)
    {
        // A fixed start and unsigned wrap-around give the same sequence in each run. The top 8
        // bits make the key, 0 to 255, and the bit below them chooses between setting and
        // removing, so 20000 steps visit a key about 78 times on average.
        random = random * 1664525 + 1013904223;
        const long long key = random >> 24;
        if (random >> 23 & 1)
        {
            BoxedInt* value = new BoxedInt(step);
            dict.set(key, value);
            // The dictionary holds its own reference, so the one from new is given back.
            value->release();
            expected[key] = step;
        }
        else
        {
            dict.remove(key);
            expected.erase(key);
        }
    }
    ASSERT_EQ(dict.count(), static_cast<int>(expected.size()));
    for (long long key = 0; key < 256; ++key)
    {
        const auto found = expected.find(key);
        const auto* value = static_cast<BoxedInt*>(dict.get(key));
        ASSERT_EQ(value != nullptr, found != expected.end()) << key;
        if (value)
        {
            EXPECT_EQ(value->getValue(), found->second);
        }
    }
}

TEST(ValueDictTest, HoldsAReferenceAndCopiesShareTheObjects)
{
    int deaths = 0;
    auto* object = new Mortal(deaths);
    ValueDict dict;
    dict.set("a", object);
    object->release();
    // The copy is owned by the caller and holds its own reference to the same object. Clearing the
    // first dictionary therefore leaves deaths at 0, and releasing the copy ends the object.
    auto* copied = static_cast<ValueDict*>(dict.copy());
    dict.clear();
    EXPECT_EQ(copied->get("a"), object);
    EXPECT_EQ(deaths, 0);
    copied->release();
    EXPECT_EQ(deaths, 1);

    Listening log;
    dict.set("text", 1);
    // The dictionary already has a text key, so a numeric one is refused with one log line and the
    // count stays at 1.
    dict.set(3, &dict);
    EXPECT_EQ(dict.count(), 1);
    EXPECT_EQ(log.lines.size(), 1u);
}

TEST(ValueDictTest, WhatAMessageLeavesOutOrBreaksReadsAsEmpty)
{
    AutoreleasePool pool;
    ValueDict message;
    auto* first = ValueDict::create();
    auto* second = ValueDict::create();
    auto* list = ValueArray::create();
    // Of the four entries the null and the boxed 5 are no dictionaries, and records leaves them
    // out. A missing or wrong entry gives an empty list or an empty dictionary, not null, so
    // callers can read on without a check.
    for (RefObject* entry : {static_cast<RefObject*>(first), static_cast<RefObject*>(nullptr),
                             static_cast<RefObject*>(BoxedInt::create(5)), static_cast<RefObject*>(second)})
        list->add(entry);
    message.set("list", list);
    message.set("one", first);
    message.set("text", "broken");
    EXPECT_THAT(message.records("list"), ElementsAre(first, second));
    EXPECT_EQ(message.dict("one"), first);
    for (const char* key : {"absent", "text"})
    {
        EXPECT_TRUE(message.records(key).empty()) << key;
        EXPECT_EQ(message.dict(key)->count(), 0) << key;
    }
}

TEST(ValueArrayTest, TakesNullAndBearsChange)
{
    AutoreleasePool pool;
    ValueArray array;
    array.add("1");
    array.add(static_cast<RefObject*>(nullptr));
    array.insert(0, BoxedInt::create(5));
    // Adding the array to itself must stop at the length it had before. From 5, 1, null it becomes
    // 5, 1, null, 5, 1, null, and reversed null, 1, 5, null, 1, 5. Indexes out of range are
    // ignored or give null.
    array.addAll(&array);
    array.reverse();
    EXPECT_EQ(array.count(), 6);
    EXPECT_EQ(array.get(0), nullptr);
    EXPECT_EQ(array.getText(1), "1");
    EXPECT_EQ(array.getInt(2), 5);
    array.removeAt(1);
    array.removeAt(99);
    EXPECT_EQ(array.get(-1), nullptr);
    EXPECT_EQ(array.count(), 5);
}

TEST(PropertyListTest, ReadsNestedValues)
{
    AutoreleasePool pool;
    // The text mixes what has to be skipped, such as the document type and a comment, with what
    // has to be decoded. Known and numeric entities are replaced, also in keys, an unknown one
    // stays as written, and a CDATA section is taken literally. Empty elements still count, so
    // sizes has 4 entries.
    const ValueDict* list = ValueDict::createWithText(R"(<?xml version="1.0" encoding="UTF-8"?>
        <!DOCTYPE plist PUBLIC "-//X//DTD PLIST 1.0//EN" "x.dtd">
        <plist version="1.0"><!-- made by hand --><dict>
          <key>frames</key><dict><key>a&amp;b.png</key><dict>
              <key>rect</key><string>{{2,3},{40,50}}</string><key>rotated</key><true/></dict></dict>
          <key>sizes</key><array><integer>7</integer><real>0.5</real><string/><array/></array>
          <key>text</key><string>&lt;&#228;&#x1F600;&unknown; <![CDATA[<b>]]></string>
        </dict></plist>)");
    ASSERT_TRUE(list);
    const ValueDict* frame = list->getDict("frames")->getDict("a&b.png");
    ASSERT_TRUE(frame);
    EXPECT_EQ(rectFromText(frame->getText("rect").c_str()), Rect(2, 3, 40, 50));
    EXPECT_TRUE(frame->getBool("rotated"));
    const ValueArray* sizes = list->getArray("sizes");
    EXPECT_EQ(sizes->count(), 4);
    EXPECT_EQ(sizes->getInt(0), 7);
    EXPECT_EQ(list->getText("text"), "<\u00e4\U0001F600&unknown; <b>");
}

TEST(PropertyListTest, ADamagedListGivesNullAndOneLine)
{
    AutoreleasePool pool;
    // Nesting of 100000 levels would exhaust the stack of a reader that calls itself per level, so
    // such a list has to be refused.
    std::string deep = "<plist>";
    for (int depth = 0; depth < 100000; ++depth)
        deep += "<dict><key>a</key>";
    // A round opens one array and closes none, because its two closing tags lie inside a
    // declaration and a comment. Counting tags without skipping those would miss the depth.
    std::string deepInDisguise = "<plist>";
    for (int depth = 0; depth < 100000; ++depth)
        deepInDisguise += "<array><!</array><!--></array>-->";
    const std::string cases[] = {
        "",
        "<",
        "plain text",
        "<plist>",
        "<plist/>",
        "<plist></plist>",
        "<plist><array/></plist>",
        "<plist><dict><key>a</key></dict></plist>",
        "<plist><dict><string>a</string></dict></plist>",
        "<plist><dict><key>a</key><string>b</dict></plist>",
        "<plist><dict><key>a</key><string>b</string>",
        "<plist><dict><key>a</key><string><![CDATA[b</string></dict></plist>",
        "<plist><dict/>",
        "<!--",
        "<!",
        "<dict><key>a</key><unknown/></dict>",
        deep,
        deepInDisguise,
    };
    for (const std::string& text : cases)
    {
        Listening log;
        // The deep texts run to well over a million characters, so a failure shows the first 80.
        EXPECT_EQ(ValueDict::createWithText(text), nullptr) << text.substr(0, 80);
        EXPECT_EQ(log.lines.size(), 1u);
    }
    EXPECT_EQ(ValueDict::createWithFile("/no/such/list.plist"), nullptr);
}

TEST(GeometryTest, ReadsTextsAndInvertsTransforms)
{
    EXPECT_EQ(pointFromText(" { 1.5 , -2 } "), Point(1.5f, -2));
    EXPECT_EQ(sizeFromText("{1,2"), Size());
    EXPECT_EQ(rectFromText("{1,2}"), Rect());
    EXPECT_EQ(pointFromText(nullptr), Point());

    // The point (3, 4) goes to x = -2 * 4 + 10 = 2 and y = 2 * 3 + 20 = 26, and the inverse has to
    // bring it back. The last case has determinant 0 and so no inverse; it maps to the origin
    // instead of dividing by zero.
    const Affine turned{0, 2, -2, 0, 10, 20};
    const Point back = turned.inverse().apply(turned.apply(Point(3, 4)));
    EXPECT_FLOAT_EQ(back.x, 3);
    EXPECT_FLOAT_EQ(back.y, 4);
    EXPECT_EQ(turned.apply(Rect(0, 0, 1, 3)), Rect(4, 20, 6, 2));
    EXPECT_EQ((Affine{0, 0, 0, 1, 5, 5}.inverse().apply(Point(3, 4))), Point());
}

TEST(LogTest, LongLinesStayWhole)
{
    Listening log;
    const std::string text(5000, 'x');
    LOG_WARN("%s!", text.c_str());
    LOG_HERE("%d", 5);
    EXPECT_EQ(log.lines[0], text + "!");
    EXPECT_THAT(log.lines[1], testing::MatchesRegex("TestBody\\(BaseTest.cpp:[0-9]+\\) 5"));
}
