/*
 * These tests write layout texts to temporary .ccbi files, read them with LayoutReader and check
 * the nodes, names, handlers, log lines and timelines that result. View is the owner that the
 * reader asks for members and handlers, and it records the questions and events in order. The
 * Layouts fixture puts a loaded tree on stage and moves time by stepping the shared ActionManager
 * a tenth of a second at a time. The sheets, log sink, loaders and file cache are shared by the
 * process, so setup and teardown have to match.
 */
#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/control/MenuItem.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/layout/AnimationManager.h"
#include "engine/layout/EngineLoaders.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/layout/LayoutReader.h"
#include "engine/layout/NodeLoaderLibrary.h"
#include "engine/text/SystemLabel.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <random>
#include <unistd.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
/** Takes every name, and writes down what it is asked and told. */
struct View : Node, LayoutOwner
{
    // Each offer is recorded, but under a repeated name the map keeps only the latest node.
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override
    {
        EXPECT_EQ(target, this);
        members.emplace_back(name);
        nodes[name] = node;
        return false;
    }
    // Only onClick has a handler; null for the others shows what the reader does with an unknown
    // one. The question is recorded either way.
    ControlHandler onResolveCCBCCControlSelector(RefObject*, const char* name) override
    {
        members.push_back(std::string("press ") + name);
        return name == std::string("onClick") ? ControlHandler(&View::onClick) : nullptr;
    }
    // Answers for each name without recording it, so menu items add no "press" entry to the list.
    MenuHandler onResolveCCBCCMenuItemSelector(RefObject*, const char*) override { return &View::onChoose; }
    KeyframeHandler onResolveCCBCCCallFuncSelector(RefObject*, const char* name) override
    {
        return name == std::string("shake") ? KeyframeHandler(&View::shake) : nullptr;
    }

    void onClick(RefObject*, unsigned event) { heard.push_back("click " + std::to_string(event)); }
    void onChoose(RefObject*) { heard.emplace_back("choose"); }
    void shake(Node* node) { heard.push_back(node == nodes["m_box"] ? "shake box" : "shake"); }
    void ended()
    {
        // Recorded before a new timeline starts, as the name of the finished one is wanted.
        heard.push_back("end of " + manager->getLastCompletedSequenceName());
        // exchange empties the wish before the start, so it is granted once and the next end does
        // not start the timeline again.
        if (!goOnWith.empty())
            manager->runAnimationsForSequenceNamed(std::exchange(goOnWith, ""));
    }

    // Null for an unknown name as well as for a node of another class.
    template <class T = Node>
    T* get(const std::string& name)
    {
        return dynamic_cast<T*>(nodes[name]);
    }

    std::vector<std::string> members;
    std::vector<std::string> heard;
    std::map<std::string, Node*> nodes;
    AnimationManager* manager = nullptr;
    std::string goOnWith;
};

class Layouts : public testing::Test
{
protected:
    void SetUp() override
    {
        std::filesystem::create_directories(folder / "ccbi");
        // The frames have a size of 100x40 but no texture, so layouts can name pictures without an
        // image file.
        for (const char* name : {"panel.png", "ok.png"})
            SpriteFrameCache::shared()->addSpriteFrame(
                SpriteFrame::createWithTexture(nullptr, Rect(0, 0, 100, 40)), name);
        // The lambda can't capture anything, since it is passed as a plain function; the list
        // reaches it through the last argument.
        Log::setSink([](LogLevel, const char* text, void* to)
                     { static_cast<std::vector<std::string>*>(to)->emplace_back(text); },
                     &log);
    }
    // The tree leaves the stage while the view and the pool still exist, and the sink goes before
    // the list it writes to. The reader's cache is cleared after the files are deleted: the next
    // test starts again at Layout1 in the same folder and would otherwise get this test's text.
    void TearDown() override
    {
        show(nullptr);
        Log::setSink(nullptr, nullptr);
        std::filesystem::remove_all(folder);
        LayoutReader::reloadChangedFiles();
    }

    void write(const std::string& name, const std::string& text)
    {
        ASSERT_TRUE(CCFileUtils::writeFile(folder / "ccbi" / (name + ".ccbi"), text));
    }
    // Takes the name without its extension and lays out for a screen of 640x1136. The check holds
    // for failures too: no root, no manager.
    Node* read(const std::string& name, RefObject* owner = nullptr)
    {
        LayoutReader* reader = LayoutReader::create();
        Node* root = reader->readNodeGraphFromFile(folder / "ccbi" / name, owner, {640, 1136});
        EXPECT_EQ(reader->getAnimationManager(), root ? root->getUserObject() : nullptr);
        return root;
    }
    Node* load(const std::string& text, RefObject* owner = nullptr)
    {
        // A new name for each text, because the reader remembers files it has read.
        const std::string name = "Layout" + std::to_string(++files);
        write(name, text);
        return read(name, owner);
    }
    /** Loads for the view and puts it on stage. */
    void play(const std::string& text)
    {
        // A timeline that starts by itself may already be under way here. The callback is set
        // before the first frame, so it still hears that timeline's end.
        show(load(text, &view));
        view.manager = static_cast<AnimationManager*>(shown->getUserObject());
        view.manager->setAnimationCompletedCallback(&view, &View::ended);
    }
    // Takes the old tree off stage, cleans it up and lets it go, then holds the new one. Null, as
    // from a failed load, just empties the stage.
    void show(Node* node)
    {
        if (shown)
        {
            shown->onExit();
            shown->cleanup();
            shown->release();
        }
        shown = node;
        if (!shown)
            return;
        // A loaded root is only held by the pool, so the stage needs a reference of its own.
        shown->retain();
        shown->onEnter();
    }
    /** Frames of a tenth of a second. */
    void frames(int count)
    {
        for (int i = 0; i < count; ++i)
            ActionManager::shared()->update(0.1f);
    }

    // The process id keeps test runs at the same time out of each other's files.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("layouts" + std::to_string(getpid()));
    std::vector<std::string> log;
    AutoreleasePool pool;
    View view;
    Node* shown = nullptr;
    int files = 0;
};

/** A game class with a property of its own. */
struct StepBar : Node
{
    static StepBar* create() { return static_cast<StepBar*>((new StepBar)->autorelease()); }
    float steps = 0;
};
struct StepBarLoader : LoaderOf<StepBar>
{
    bool takeFloatScale(Node* node, std::string_view name, float value) override
    {
        // Names other than its own go on to the base class, so the usual number properties keep
        // working; true means the value was taken.
        if (name != "steps")
            return LoaderOf<StepBar>::takeFloatScale(node, name, value);
        static_cast<StepBar*>(node)->steps = value;
        return true;
    }
};
} // namespace

TEST_F(Layouts, AFileBecomesATreeWithItsPropertiesWhateverTheirOrder)
{
    // The library is shared by all tests, so the class is taken out again at the end of this one.
    NodeLoaderLibrary::shared()->registerNodeLoader(
        "StepBar", static_cast<NodeLoader*>((new StepBarLoader)->autorelease()));
    Node* root = load(R"(
# A panel.
Node 640x1136
  NineSprite panel.png 600x50% at center,50%-20 as m_panel   # wide
    SystemLabel "Level \"3\"" font 30 size 400x0 at 50%,top-40 color #ffcf8f align right as m_label
  Sprite size 50x80 panel.png at 320, 560 anchor topleft tag 7 z 3 hidden blend add as m_picture
  Node at 10,20 as m_group
    Sprite panel.png at 100,200 opacity 128 flipx
  Node as m_place
  Node 640x2272 scale fit as m_tall
  Button ok.png text OK priority 5 as m_button
  StepBar steps 5 as m_steps
)",
                      &view);
    ASSERT_TRUE(root);
    // Comments, blank lines and properties in an unusual order must not cause a complaint.
    EXPECT_THAT(log, IsEmpty());
    EXPECT_EQ(root->getContentSize(), Size(640, 1136));

    auto* panel = view.get<NineSprite>("m_panel");
    ASSERT_TRUE(panel);
    // Half the root's height of 1136 is 568; the centre is 320 across, and 50%-20 is 568 - 20 =
    // 548 up.
    EXPECT_EQ(panel->getContentSize(), Size(600, 568));
    EXPECT_EQ(panel->getPosition(), Point(320, 548));
    auto* label = view.get<SystemLabel>("m_label");
    ASSERT_TRUE(label);
    EXPECT_EQ(label->getParent(), panel);
    // Measured in the panel and not on the screen: 50% of 600 is 300, and top-40 is 568 - 40 =
    // 528.
    EXPECT_EQ(label->getPosition(), Point(300, 528));
    EXPECT_STREQ(label->getString(), "Level \"3\"");
    EXPECT_EQ(label->getDimensions(), Size(400, 0));
    EXPECT_EQ(label->getHorizontalAlignment(), HorizontalAlignment::right);
    EXPECT_EQ(label->getColor(), (Color3B{0xff, 0xcf, 0x8f}));

    auto* picture = view.get<Sprite>("m_picture");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->getContentSize(), Size(100, 40)) << "pictures are scaled, not resized";
    // 50x80 out of 100x40 means a scale of 0.5 by 2. The anchor is the top left corner, so the box
    // reaches from 560 down to 480.
    EXPECT_EQ(picture->boundingBox(), Rect(320, 480, 50, 80));
    // The last value is the blend target GL_ONE, which "blend add" stands for.
    EXPECT_EQ(std::tuple(picture->getTag(), picture->getZOrder(), picture->isVisible(),
                         picture->getBlendFunc().dst),
              std::tuple(7, 3, false, 1u));

    // Groups and places to come have a size to read, too.
    EXPECT_EQ(view.get("m_group")->getContentSize(), Size(150, 220));
    // A node with neither size nor children gets 100x100. The group above reaches as far as its
    // picture: centred at 100,200 with 100x40, that ends at 150,220.
    EXPECT_EQ(view.get("m_place")->getContentSize(), Size(100, 100));
    // 640x2272 has to fit into 640x1136: the width allows 1, the height only 0.5, and the smaller
    // one counts.
    EXPECT_EQ(view.get("m_tall")->getScale(), 0.5f);
    auto* button = view.get<Button>("m_button");
    EXPECT_EQ(button->getContentSize(), Size(100, 40));
    EXPECT_EQ(button->getTouchPriority(), 5);
    EXPECT_EQ(button->getTitleForState(ControlState::normal), "OK");
    EXPECT_EQ(view.get<StepBar>("m_steps")->steps, 5);
    EXPECT_EQ(view.get("m_picture")->getOrderOfArrival(), 3u) << "counted from 1 in each file";
    NodeLoaderLibrary::shared()->unregisterNodeLoader("StepBar");
}

TEST_F(Layouts, NamesAndHandlersAreOfferedInFileOrderWhenTheTreeIsThere)
{
    write("Row",
          "Node 600x80 as m_row\n  Button ok.png does onClick as m_ok\ntimeline Open 1s\n  m_ok at 0:0,0");
    Node* root = load(R"(Node 640x1136
  Node as m_slot
    Layout Row at 20,30 as m_first
    Node as m_slot
  Menu
    MenuItemSprite ok.png does onChoose as m_item
  Button ok.png does onUnknown on down,up
)",
                      &view);
    // The nested layout is offered first under the name given outside and then under its own,
    // before the lines that follow it. m_slot is offered twice, since equal names are no mistake,
    // and onUnknown is asked for although it has no handler.
    EXPECT_THAT(view.members, ElementsAre("m_slot", "m_first", "m_row", "m_ok", "press onClick", "m_slot",
                                          "m_item", "press onUnknown"));
    Node* row = view.get("m_first");
    EXPECT_EQ(row, view.get("m_row")) << "a nested layout is its own root";
    EXPECT_EQ(row->getPosition(), Point(20, 30));
    auto* manager = dynamic_cast<AnimationManager*>(row->getUserObject());
    ASSERT_TRUE(manager);
    // Timelines belong to the layout that declares them: Open can be started through the row's
    // manager and is unknown to the outer one.
    EXPECT_EQ(manager->getRootNode(), row);
    EXPECT_TRUE(manager->hasSequence("Open"));
    EXPECT_FALSE(static_cast<AnimationManager*>(root->getUserObject())->hasSequence("Open"));

    // Without an "on" the button answers to the release inside alone, which is event 32; touching
    // down is not heard.
    view.get<Button>("m_ok")->sendActionsForControlEvents(ControlEvent::touchDown);
    view.get<Button>("m_ok")->sendActionsForControlEvents(ControlEvent::touchUpInside);
    view.get<MenuItem>("m_item")->activate();
    EXPECT_THAT(view.heard, ElementsAre("click 32", "choose"));

    EXPECT_TRUE(read("Row")) << "without an owner";
}

TEST_F(Layouts, EachMistakeIsOneLineInTheLogAndTheRestIsThere)
{
    // A layout that names itself would never end, so the reader has to notice the circle.
    write("Self", "Node\n  Layout Self");
    const struct
    {
        const char* line;
        const char* said;
    } cases[] = {
        {"Sprit panel.png", "there is no class 'Sprit' (did you mean 'Sprite'?)"},
        {"Sprite panle.png", "no loaded sheet has a picture 'panle.png'"},
        {"Sprite panel.png colr #ffffff", "Sprite has no 'colr' (did you mean 'color'?)"},
        {"Sprite panel.png at 32o,5", "'at' needs X,Y as 320,95% or right-20,top-40, not '32o,5'"},
        {"Sprite panel.png at 1e30,5", "'at' needs X,Y"},
        {"Sprite panel.png color fff", "'color' needs #rrggbb"},
        {"Sprite panel.png does onClick", "Sprite can't be pressed"},
        {"Sprite panel.png tag", "'tag' needs a value"},
        {"Node opacity 50", "Node has no 'opacity'"},
        {"SystemLabel \"open", "a text has no closing \""},
        {"Layout Nowhere", "there is no layout 'Nowhere'"},
        {"Layout Self", "'Self' would hold itself"},
        {"timeline Open 1s\n    m_lats at 0:1,1", ":4: no node is called 'm_lats' (did you mean 'm_last'?)"},
        {"timeline Open 1s\n    m_last at 0:1,1 0.5:2,2 sineut",
         "'sineut' is no key and no curve (did you mean 'sineOut'?)"},
        {"timeline Open 1s\n    m_last opacty 0:0", "can't change 'opacty' (did you mean 'opacity'?)"},
        {"timeline Open 1s\n    m_last opacity 0:0 0.5:255", "m_last has no colour and no opacity"},
        {"timeline Open 1s then Opne", "no timeline 'Opne' to go on with (did you mean 'Open'?)"},
        {"timeline Open 1s\n    m_last at 0.5:1,1 0.2:2,2", "'0.2:2,2' is earlier than the one before it"},
    };
    // The tested line comes third in the file, with a good node before and after it. That is why
    // the second line of a timeline case is reported as :4:, and it shows that a timeline may name
    // a node which is declared only further down.
    for (const auto& [line, said] : cases)
    {
        log.clear();
        // Otherwise m_last from the case before could hide that this one lost it.
        view.nodes.clear();
        EXPECT_TRUE(load("Node 640x1136\n  Node\n  " + std::string(line) + "\n  Node as m_last", &view));
        EXPECT_THAT(log, ElementsAre(testing::AllOf(HasSubstr(said), HasSubstr(".ccbi:")))) << line;
        EXPECT_TRUE(view.get("m_last")) << line;
    }

    log.clear();
    EXPECT_FALSE(read("Nowhere"));
    EXPECT_FALSE(load("# nothing"));
    // The length is given so that the zero byte in the middle gets into the file.
    EXPECT_FALSE(load(std::string("Node\0Node", 9)));
    // A missing file, one with only a comment and one with a zero byte: each gives no root and
    // exactly one line.
    EXPECT_EQ(log.size(), 3u);
}

TEST_F(Layouts, AChangedFileIsReadAnewOnRequest)
{
    write("Panel", "Node 10x10");
    read("Panel");
    write("Panel", "Node 20x20");
    // The file has changed, but the reader still answers from memory until it is told to look
    // again.
    EXPECT_EQ(read("Panel")->getContentSize(), Size(10, 10));
    LayoutReader::reloadChangedFiles();
    EXPECT_EQ(read("Panel")->getContentSize(), Size(20, 20));
}

TEST_F(Layouts, ATimelineMovesItsNodesAndReportsItsEndOnce)
{
    play(R"(Node 640x1136
  Sprite panel.png at 5,5 as m_box
  Sprite panel.png as m_other
timeline Open 1s
  m_box at 0:0,50% 0.5:100,50% 1:200,0
  m_box opacity 0.5:0 1:200 exponentialIn
  m_other visible 0:no 0.3:yes
  m_box call 0.2:shake 0.4:unknown
timeline Empty 0s
)");
    auto* box = view.get<Sprite>("m_box");
    // An empty or unknown name starts nothing, so the position from the layout stays for all 20
    // frames.
    view.manager->runAnimationsForSequenceNamed("");
    view.manager->runAnimationsForSequenceNamed("Opne");
    frames(20);
    EXPECT_EQ(box->getPosition(), Point(5, 5));
    EXPECT_THAT(view.heard, IsEmpty());
    EXPECT_EQ(view.manager->getRunningSequenceName(), "");

    view.manager->runAnimationsForSequenceNamed("Open");
    EXPECT_EQ(box->getPosition(), Point(0, 568)) << "at once, so that nothing flashes";
    EXPECT_EQ(box->getOpacity(), 0);
    EXPECT_FALSE(view.get("m_other")->isVisible());
    frames(1 + 3); // the first one stands at the beginning
    EXPECT_THAT(view.heard, ElementsAre("shake box"));
    EXPECT_TRUE(view.get("m_other")->isVisible());
    // 0.3 of the 0.5 seconds from 0 to 100: 100 * 0.3 / 0.5 = 60.
    EXPECT_NEAR(box->getPositionX(), 60, 0.01);
    view.get("m_other")->setVisible(false); // its track is over: code decides again
    frames(6);
    // At 0.9 seconds the second stretch is 0.4 of 0.5 through: 100 + 100 * 0.8 = 180.
    EXPECT_NEAR(box->getPositionX(), 180, 0.01);
    // The curve at 0.8 is 2^(10 * (0.8 - 1)) = 0.25, and a quarter of 200 is 50.
    EXPECT_NEAR(box->getOpacity(), 50, 1);
    // The call at 0.4 has no handler and is passed over in silence.
    EXPECT_EQ(view.heard.size(), 1u);
    frames(1);
    EXPECT_EQ(box->getPosition(), Point(200, 0));
    EXPECT_FALSE(view.get("m_other")->isVisible());
    frames(10);
    EXPECT_THAT(view.heard, ElementsAre("shake box", "end of Open"));
    EXPECT_EQ(view.manager->getRunningSequenceName(), "Open") << "also after its end";

    // An end is never told inside the start, and the callback may start the next one.
    view.goOnWith = "Open";
    // The numbers count the timelines from 0 in file order, so 1 is Empty, which lasts no time at
    // all. Its end still waits for a frame.
    view.manager->runAnimationsForSequenceId(1);
    EXPECT_EQ(view.heard.size(), 2u);
    frames(2);
    EXPECT_EQ(view.heard.back(), "end of Empty");
    EXPECT_EQ(view.manager->getRunningSequenceName(), "Open");

    // Off stage it waits; stopping all actions of the root ends it for good.
    shown->onExit();
    // Far more than the second that Open lasts, so an end would have been heard if time went on.
    frames(20);
    EXPECT_EQ(view.heard.size(), 3u);
    shown->onEnter();
    shown->stopAllActions();
    frames(20);
    EXPECT_EQ(view.heard.size(), 3u);
}

TEST_F(Layouts, ANewTimelineReplacesTheRunningOneButForWhatItLeavesAlone)
{
    // Second has no rotate track, which is what makes the difference below.
    play(R"(Node 640x1136
  Sprite panel.png as m_box
timeline First 1s
  m_box at 0:0,0 1:100,0
  m_box rotate 0:0 1:90
timeline Second 0.5s
  m_box at 0:0,0 0.5:0,50
)");
    Node* box = view.get("m_box");
    view.manager->runAnimationsForSequenceNamed("First");
    // One frame to stand at the beginning and five to move: First is half done when it is
    // replaced.
    frames(6);
    view.manager->runAnimationsForSequenceNamed("Second");
    frames(6);
    // Second has had its 0.5 seconds and is over. The turn begun by First went on meanwhile and
    // has reached its full second.
    EXPECT_EQ(box->getPosition(), Point(0, 50));
    EXPECT_THAT(view.heard, ElementsAre("end of Second"));
    EXPECT_EQ(box->getRotation(), 90) << "runs out";
    frames(10);
    EXPECT_EQ(view.heard.size(), 1u) << "what was replaced reports no end";

    // From where the node is, in half a second.
    view.manager->runAnimationsForSequenceNamed("First", 0.5f);
    EXPECT_EQ(box->getPosition(), Point(0, 50));
    frames(1 + 2);
    // The way goes from 0,50 to First's beginning at 0,0. After 0.2 of 0.5 seconds it has 50 * 0.6
    // = 30 left.
    EXPECT_NEAR(box->getPositionY(), 30, 0.01);
    // The new length already counts for the run under way: 0.5 seconds of approach and 2 of
    // timeline are 25 frames, plus the one that stands. 3 + 22 frames are one short of that, and
    // the next one ends it.
    view.manager->setSequenceDuration("First", 2);
    EXPECT_EQ(view.manager->getSequenceDuration("First"), 2);
    frames(22);
    EXPECT_EQ(view.heard.size(), 1u);
    frames(1);
    EXPECT_EQ(view.heard.size(), 2u);
}

TEST_F(Layouts, TimelinesStartByThemselvesChainAndLoopWithoutLosingTime)
{
    // The picture moves to another parent, as those of buildings do.
    play(R"(Node 640x1136
  Sprite panel.png as m_box
timeline Open 0.45s starts then Loop
  m_box at 0:0,0
timeline Loop 0.25s loops
  m_box at 0:0,0 0.25:25,0
)");
    Node* box = view.get("m_box");
    Node* elsewhere = Node::create();
    // Leaving the parent gives up its reference, so the picture is held while it changes over. The
    // false keeps its running actions from being cleaned up.
    box->retain();
    box->removeFromParent(false);
    elsewhere->addChild(box);
    box->release();

    frames(1 + 5);
    EXPECT_THAT(view.heard, ElementsAre("end of Open")) << "a callback set right after loading hears it";
    // 0.5 seconds have passed and Open took 0.45. The 0.05 left over goes to Loop, which moves 100
    // a second, hence 5.
    EXPECT_NEAR(box->getPositionX(), 5, 0.01);
    frames(100);
    // 10 seconds hold 40 rounds of 0.25, and each reports its end. The remainder is the same as
    // before, so the position is too; time lost at each round would show here.
    EXPECT_EQ(view.heard.size(), 1u + 40);
    EXPECT_NEAR(box->getPositionX(), 5, 0.1);

    // A timeline started in the callback goes before the chain.
    view.goOnWith = "Open";
    // Loop ends 0.2 seconds from here and the callback asks for Open, which must win over another
    // round.
    frames(3);
    EXPECT_EQ(view.manager->getRunningSequenceName(), "Open");
    elsewhere->removeAllChildren();
    frames(20); // the manager does not hold the picture
}

TEST_F(Layouts, DamagedFilesNeverCrash)
{
    // Has many node classes and value forms, and a timeline that follows itself, so that damage
    // reaches much of the reader.
    const std::string good = R"(Node 640x1136
  NineSprite panel.png 600x50% at center,50%-20 insets 1,2,3,4 as m_panel
    SystemLabel "Level" font 30 size 400x0 at 50%,top-40 color #ffcf8f align right as m_label
  Sprite panel.png at 320,560 anchor topleft tag 7 z 3 hidden blend add opacity 3 scale 1,2
  ScrollView 600x400 direction vertical
    Button ok.png selected panel.png text OK priority 5 does onClick on up,down as m_button
  Slider ok.png progress ok.png thumb ok.png min 1 max 5 value 3
  ProgressTimer ok.png type bar percent 50 growth 1,0
  ClippingNode 100x100 inverted
timeline Open 0.4s starts then Open
  m_panel at 0:0,0 0.2:20,50% sineIn
  call 0.1:shake
)";
    std::mt19937 random(1);
    // Mostly marks with a meaning in the format, so that the damage hits numbers, quotes and
    // indentation more often than plain words.
    const std::string letters = " \n\":,x%#.-0159aat\t\\\xff";
    for (int i = 0; i < 300; ++i)
    {
        // Frees the trees of each round; in the fixture's pool all 300 would pile up.
        AutoreleasePool inner;
        std::string text = good;
        for (unsigned changes = random() % 8 + 1; changes-- > 0;)
        {
            const size_t place = random() % text.size();
            switch (random() % 3)
            {
            case 0:
                text[place] = letters[random() % letters.size()];
                break;
            case 1:
                // Takes out up to 19 characters. The space added afterwards keeps the text from
                // becoming empty, which would make the next % text.size() a division by zero.
                text.erase(place, random() % 20);
                text += ' ';
                break;
            default:
                // Repeats a piece of the text itself, up to 29 characters, so whole properties
                // turn up twice or in the wrong place.
                text.insert(place, text.substr(random() % text.size(), random() % 30));
            }
        }
        // The text may be damaged beyond loading; show takes the null and the frames then run on
        // an empty stage.
        show(load(text, &view));
        frames(3);
        show(nullptr);
    }
    // The list is not cleared between rounds: fewer than 25 lines a file on average means that one
    // mistake does not flood the log.
    EXPECT_LT(log.size(), 300 * 25u);
}
