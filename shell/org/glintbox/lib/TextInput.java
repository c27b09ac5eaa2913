package org.glintbox.lib;

/**
 * Text input with the desktop's own keys: while a keyboard is open they go into the game's text field, while an
 * edit box is open they change its text, which the game hears at Return or Escape.
 */
public final class TextInput
{
    private static boolean keyboardOpen;
    private static StringBuilder editBox;
    private static int editBoxLimit;

    private TextInput()
    {
    }

    static void openKeyboard()
    {
        ShellLog.add("openKeyboard");
        showKeyboard(true);
    }

    static void closeKeyboard()
    {
        ShellLog.add("closeKeyboard");
        showKeyboard(false);
    }

    private static void showKeyboard(boolean shown)
    {
        if (keyboardOpen == shown)
        {
            return;
        }
        keyboardOpen = shown;
        // Views make room for the keyboard, so it covers as much here as it does on a telephone.
        float width = GlintboxRenderer.getWidth();
        float height = GlintboxRenderer.getHeight() * 0.4f;
        float top = GlintboxRenderer.getHeight() - height;
        GlintboxHelper.runOnGLThread(() -> GlintboxRenderer.nativeKeyboardShown(0, top, width, height, shown));
    }

    static void showDialog(String title, String text, int inputMode, int inputFlag, int returnType, int maxLength)
    {
        ShellLog.add("showEditBoxDialog", title, text, inputMode, inputFlag, returnType, maxLength);
        editBox = new StringBuilder(text);
        editBoxLimit = maxLength;
    }

    /** Ends an open edit box with the given text, as a player would; does nothing when none is open. */
    public static void answer(String text, boolean returned)
    {
        if (editBox != null)
        {
            editBox = null;
            GlintboxHelper.runOnGLThread(() -> GlintboxHelper.nativeSetEditBoxText(text, returned));
        }
    }

    public static boolean isActive()
    {
        return keyboardOpen || editBox != null;
    }

    public static void typed(String text)
    {
        if (editBox != null)
        {
            int length = editBox.codePointCount(0, editBox.length()) + text.codePointCount(0, text.length());
            if (editBoxLimit <= 0 || length <= editBoxLimit)
            {
                editBox.append(text);
            }
        }
        else if (keyboardOpen)
        {
            GlintboxRenderer.nativeInsertText(text);
        }
    }

    public static void backspace()
    {
        if (editBox != null)
        {
            if (!editBox.isEmpty())
            {
                editBox.setLength(editBox.offsetByCodePoints(editBox.length(), -1));
            }
        }
        else if (keyboardOpen)
        {
            GlintboxRenderer.nativeDeleteBackward();
        }
    }

    /** Return, or Escape with returned = false. */
    public static void done(boolean returned)
    {
        if (editBox != null)
        {
            answer(editBox.toString(), returned);
        }
        else if (returned)
        {
            GlintboxRenderer.nativeInsertText("\n");
        }
        else
        {
            closeKeyboard();
        }
    }
}
