/*
 * Checks how a text field takes typed characters from the shared KeyboardDispatcher, and how its
 * delegate can step in. The Writer answers with two flags, refuses for attaching and detaching and
 * handles for inserting and deleting, and notes the byte length of each deletion it is told of. A
 * field has to be attached before the text given to the dispatcher reaches it.
 */
#include "engine/control/TextField.h"

#include <gtest/gtest.h>

namespace
{
/** Does as it is told, and notes how long the deleted characters were. */
class Writer : public TextFieldDelegate
{
public:
    bool onTextFieldAttach(TextField*) override { return refuses; }
    bool onTextFieldDetach(TextField*) override { return refuses; }
    bool onTextFieldInsertText(TextField*, const std::string&) override { return handles; }
    bool onTextFieldDeleteBackward(TextField*, const std::string&, int length) override
    {
        deleted.push_back(length);
        return handles;
    }

    bool refuses = false;
    bool handles = false;
    std::vector<int> deleted;
};
} // namespace

TEST(TextFieldTest, TheKeyboardWritesItsCharacters)
{
    AutoreleasePool pool;
    Writer writer;
    auto* field = TextField::create("Your name", "Helvetica", 24);
    field->setDelegate(&writer);
    const float placeHolder = field->getContentSize().width;
    auto& keyboard = *KeyboardDispatcher::shared();

    ASSERT_TRUE(field->attachToKeyboard());
    keyboard.insertText("Zoé");
    keyboard.insertText("王");
    EXPECT_STREQ(field->getString(), "Zoé王");
    EXPECT_EQ(field->getCharCount(), 4);
    EXPECT_EQ(keyboard.getContentText(), "Zoé王");
    EXPECT_LT(field->getContentSize().width, placeHolder);

    for (int i = 0; i < 5; ++i)
        keyboard.deleteBackward();
    // From the end, 王 has 3 bytes, é has 2, o and Z have 1 each. The fifth call finds no text left
    // and tells the delegate nothing.
    EXPECT_EQ(writer.deleted, (std::vector<int>{3, 2, 1, 1}));
    EXPECT_STREQ(field->getString(), "");
    EXPECT_EQ(field->getContentSize().width, placeHolder);

    // By answering true the delegate takes the change upon itself, so the field leaves its text
    // alone.
    writer.handles = true;
    field->setString("ab");
    keyboard.insertText("c");
    keyboard.deleteBackward();
    EXPECT_STREQ(field->getString(), "ab");
    EXPECT_TRUE(field->detachFromKeyboard());
    EXPECT_FALSE(field->detachFromKeyboard());
}

TEST(TextFieldTest, ItsDelegateMayKeepTheKeyboardAway)
{
    AutoreleasePool pool;
    Writer writer;
    auto* field = TextField::create("", "", 24);
    auto* other = TextField::create("", "", 24);
    field->setDelegate(&writer);
    writer.refuses = true;
    EXPECT_FALSE(field->attachToKeyboard());
    writer.refuses = false;
    EXPECT_TRUE(field->attachToKeyboard());
    writer.refuses = true;
    EXPECT_FALSE(field->detachFromKeyboard());
    // The attached field still refuses to let go, so no other can take its place.
    EXPECT_FALSE(other->attachToKeyboard());
    writer.refuses = false;
    EXPECT_TRUE(other->attachToKeyboard());
    EXPECT_EQ(KeyboardDispatcher::shared()->getAttached(), other);
}
