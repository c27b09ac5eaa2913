/*
 * Builds node trees from layout files and fits texts into them. `CCBLoadFile` first makes the
 * game's own classes known to the reader, then lets `pathOf` choose the file, reads it and hangs
 * the root under the parent. The two `loadLayout` functions do this with a view as both parent and
 * owner, and differ in where the view's size comes from. `setButtonTitle` and `fitLabelWidth`
 * serve afterwards, once code knows the real texts.
 */
#include "Ext/GUI/CCBLoadFile.h"

#include "Ext/CCAniNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelLocal.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/CCModelLayer.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "controller/DynamicResourceController.h"
#include "controller/SoundController.h"
#include "engine/base/Log.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "engine/layout/EngineLoaders.h"
#include "engine/layout/LayoutReader.h"
#include "engine/layout/NodeLoaderLibrary.h"

#include <algorithm>
#include <cmath>

namespace
{
// The upper limit for the font size that `setButtonTitle` works out.
constexpr float largestTitle = 26;

/** Labels whose text and font come from code: what a layout says of them is a sample. */
template <class Label>
class LabelLoader : public LoaderOf<Label>
{
public:
    // True claims the property although its value is dropped. `takeFont` and `takeText` do the
    // same for theirs.
    bool takeBlend(Node* /*node*/, std::string_view name, BlendFunc /*value*/) override
    {
        return name == "blendFunc";
    }
    bool takeFont(Node* /*node*/, std::string_view name, const std::string& /*value*/) override
    {
        return name == "fontName";
    }
    bool takeText(Node* /*node*/, std::string_view name, const std::string& /*value*/) override
    {
        return name == "string";
    }
    bool takeFloatScale(Node* node, std::string_view name, float value) override
    {
        // Only "room" turns `node` to the first child, which must exist by then. That name then
        // goes on to `NodeLoader`, so the cast for "fontSize" below still meets the label itself.
        if (name == "room" && std::is_same_v<Label, CCLabelQJ>)
            node = node->getChildren().front(); // which has the text
        if (name != "fontSize")
            return NodeLoader::takeFloatScale(node, name, value);
        static_cast<Label*>(node)->setFontSize(value);
        return true;
    }
    bool takeInteger(Node* node, std::string_view name, int value) override
    {
        // The layout's number is cast as it is, so it has to match the values of
        // `HorizontalAlignment`. "verticalAlignment" is accepted without effect.
        if (name == "horizontalAlignment")
            static_cast<Label*>(node)->setAlignment(static_cast<HorizontalAlignment>(value));
        else if (name != "verticalAlignment")
            return NodeLoader::takeInteger(node, name, value);
        return true;
    }
    bool takeSize(Node* node, std::string_view name, const Size& value) override
    {
        if (name != "dimensions")
            return NodeLoader::takeSize(node, name, value);
        static_cast<Label*>(node)->setDimensions(value);
        return true;
    }
};

class DarkEditBoxLoader : public EditBoxLoader
{
public:
    Node* createCCNode(Node* parent, LayoutReader* reader) override
    {
        Node* box = EditBoxLoader::createCCNode(parent, reader);
        static_cast<EditBox*>(box)->setFontColor({0, 0, 0});
        return box;
    }
};

template <class Loader>
void registerLoader(const char* className)
{
    auto* loader = new Loader;
    NodeLoaderLibrary::shared()->registerNodeLoader(className, loader);
    // Gives up the reference that `new` brought, which leaves the library as the loader's owner.
    loader->release();
}

void registerLoaders()
{
    static bool registered = false;
    if (registered)
        return;
    registered = true;
    registerLoader<LoaderOf<CCModelLayer, LayerLoader>>("CCModelLayer");
    registerLoader<LoaderOf<CCModelLayerColor, LayerColorLoader>>("CCModelLayerColor");
    registerLoader<LabelLoader<CCLabelQJ>>("CCLabelQJ");
    registerLoader<LabelLoader<CCLabelQJBMFont>>("CCLabelQJBMFont");
    registerLoader<LabelLoader<CCLabelQJTTF>>("CCLabelQJTTF");
    registerLoader<LoaderOf<CCLabelLocal, SystemLabelLoader>>("CCLabelLocal");
    registerLoader<DarkEditBoxLoader>("EditBox");
}

/** The titles of all buttons are game labels. */
Node* makeTitle(const std::string& text, const std::string& fontName, float fontSize)
{
    return CCLabelQJ::create(text, fontName.c_str(), fontSize);
}
} // namespace

/**
 * HD pads have layouts of their own, which also come with resource packs. For what has none, the build makes
 * one from the telephone's; it serves while the window is as wide as that.
 */
static std::string pathOf(const std::string& name)
{
    if (isHD())
    {
        const std::string file = "hdccbi/" + name + (name.ends_with(".ccbi") ? "" : ".ccbi");
        const auto* files = CCFileUtils::shared();
        // A downloaded layout wins over the one that came with the game.
        for (const std::string& path : {DynamicResourceController::getDownloadPath() + file, file})
        {
            if (files->isFileExist(path))
                return path;
        }
        // Swaps only the first folder: "hdccbi/shop/Item.ccbi" becomes "wideccbi/shop/Item.ccbi".
        const std::string wide = "wideccbi/" + file.substr(file.find('/') + 1);
        if (CCCommonUtils::getIsHDViewPort() && files->isFileExist(wide))
            return wide;
    }
    // Telephones end here, and so do pads that found nothing above. The name is used as given,
    // with no ".ccbi" added.
    return "ccbi/" + name;
}

Node* CCBLoadFile(const char* name, Node* parent, RefObject* owner, bool batch)
{
    LOG_INFO("-----------\nCCBName is %s\n----------", name);
    registerLoaders();
    // Titles and sounds are set up before the file is read, because the reader creates the
    // buttons.
    Button::setTitleFactory(makeTitle);
    Button::setSoundPlayer([](const std::string& name)
                           { SoundController::sharedSound()->playEffects(name); });

    LayoutReader* reader = LayoutReader::create();
    Node* root = reader->readNodeGraphFromFile(pathOf(name), owner, Director::shared()->getWinSize(), batch);
    // Other owners, null among them, fail the cast and get no animation manager.
    if (auto* animated = dynamic_cast<CCAniNode*>(owner))
        animated->setAnimationManager(reader->getAnimationManager());

    // A layout that fails is logged and null is returned. Without a parent, the root is left for
    // the caller to place.
    if (!root)
        LOG_ERROR("Error in Load layout data :%s", name);
    else if (parent)
        parent->addChild(root);
    return root;
}

Node* loadLayout(Node* view, const std::string& name)
{
    Node* root = CCBLoadFile(name.c_str(), view, view);
    if (root)
        view->setContentSize(root->getContentSize());
    return root;
}

Node* loadLayout(Node* view, const std::string& name, const Size& size)
{
    Node* root = CCBLoadFile(name.c_str(), view, view);
    // The given size is set even when the layout failed; the overload above keeps the view's old
    // size then.
    view->setContentSize(size);
    return root;
}

void setButtonTitle(Button* button, const char* text, float scaleX, float scaleY, bool scale)
{
    if (!button)
        return;
    const std::string title = text ? text : "";
    // An empty title is set before the size is checked, so even a button without room loses its
    // old text. Other texts leave such a button unchanged.
    if (title.empty())
        button->setTitleForState(title, ControlState::normal);
    const float width = button->getPreferredSize().width * scaleX;
    const float height = button->getPreferredSize().height * scaleY;
    if (width <= 0 || height <= 0)
        return;

    button->setTitleForState(title, ControlState::normal);
    auto* label = dynamic_cast<CCLabelQJ*>(button->getTitleLabelForState(ControlState::normal));
    if (!label)
        return;
    const float fontSize = std::trunc(label->getFontSize());
    float factor = std::min(scaleX, scaleY);
    if (!scale)
    {
        // Measures the text at the present font size. With room for 100 by 40 and a text of 200 by
        // 20, the factors are 0.5 and 2; the smaller one wins, and size 20 becomes 10. With
        // `scale` set, nothing is measured and the smaller of the two scales is the factor.
        const Size natural = SystemLabel::measure(title, label->getFontName(), fontSize);
        factor = std::min(width / natural.width, height / natural.height); // no text: infinite
    }
    const float fitting = fontSize * factor;
    // The factor may also enlarge: 20 times 2 gives 40, which is cut to 26. Smaller results lose
    // their fraction.
    label->setFontSize(fitting < largestTitle ? std::trunc(fitting) : largestTitle);
    button->setTitleLabelForState(label, ControlState::normal);
    // All three states get the same words, so the title doesn't change when the button is pressed
    // or disabled.
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
        button->setTitleForState(title, state);
}

void fitLabelWidth(CCLabelQJ* label, float width)
{
    if (!label)
        return;
    // Undoes an earlier squeeze before measuring, so repeated calls don't add up and a shorter
    // text gets its full width back. A text 200 wide in a width of 150 is scaled to 0.75; one that
    // fits stays at 1.
    label->setScaleX(1);
    const float own = label->getShownSize().width;
    if (own > width)
        label->setScaleX(width / own);
}
