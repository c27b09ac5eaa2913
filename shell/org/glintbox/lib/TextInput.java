package org.glintbox.lib;

import java.util.Locale;

/**
 * Text input with the desktop's own keys: while a keyboard is open they go into the game's text field, while an
 * edit box is open they change its text, which the game hears as it grows.
 */
public final class TextInput
{
    // What the game says about an edit box
    private static final int MODE_DIGITS = 2;
    private static final int MODE_NUMBER_PAD = 3;
    private static final int FLAG_ALL_CAPITALS = 2;

    private static boolean keyboardOpen;
    private static StringBuilder editBox;
    private static int editBoxLimit;
    private static boolean onlyDigits;
    private static boolean onlyCapitals;

    private TextInput()
    {
    }

    static void forget()
    {
        keyboardOpen = false;
        editBox = null;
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
        onlyDigits = inputMode == MODE_DIGITS || inputMode == MODE_NUMBER_PAD;
        onlyCapitals = inputFlag == FLAG_ALL_CAPITALS;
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

    /** A finger beside an open edit box ends it with what was typed. */
    public static void leaveEditBox()
    {
        if (editBox != null)
        {
            String text = editBox.toString();
            editBox = null; // before the same tap opens the next one
            GlintboxHelper.nativeSetEditBoxText(text, false);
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
            boolean fits = editBoxLimit <= 0 || length <= editBoxLimit;
            if (fits && (!onlyDigits || text.chars().allMatch(Character::isDigit)))
            {
                editBox.append(onlyCapitals ? text.toUpperCase(Locale.ROOT) : text);
                GlintboxHelper.nativeEditBoxTextChanged(editBox.toString());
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
                GlintboxHelper.nativeEditBoxTextChanged(editBox.toString());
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
