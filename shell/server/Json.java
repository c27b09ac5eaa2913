package server;

import java.io.IOException;
import java.io.Writer;
import java.util.ArrayList;
import java.util.List;
import java.util.Map;

/** JSON as plain Java values: Doc, List, String, Number (Long or Double), Boolean and null. Keeps the order of keys. */
public final class Json
{
    private final String text;
    private int at;

    private Json(String text)
    {
        this.text = text;
    }

    public static Object read(String text)
    {
        Json reader = new Json(text);
        Object value = reader.value();
        reader.skipSpace();
        if (reader.at != text.length())
        {
            throw reader.error("text after the end");
        }
        return value;
    }

    public static Doc readObject(String text)
    {
        if (read(text) instanceof Doc object)
        {
            return object;
        }
        throw new IllegalArgumentException("JSON: an object was expected");
    }

    public static String write(Object value)
    {
        StringBuilder out = new StringBuilder();
        write(value, out);
        return out.toString();
    }

    /** One message to a peer, in a line of its own. */
    public static void writeLine(Object value, Writer out) throws IOException
    {
        synchronized (out)
        {
            out.write(write(value) + "\n");
            out.flush();
        }
    }

    private static void write(Object value, StringBuilder out)
    {
        if (value instanceof Map<?, ?> object)
        {
            String separator = "{";
            for (Map.Entry<?, ?> entry : object.entrySet())
            {
                out.append(separator);
                writeString(entry.getKey().toString(), out);
                out.append(':');
                write(entry.getValue(), out);
                separator = ",";
            }
            out.append(object.isEmpty() ? "{}" : "}");
        }
        else if (value instanceof Iterable<?> list)
        {
            out.append('[');
            String separator = "";
            for (Object element : list)
            {
                out.append(separator);
                write(element, out);
                separator = ",";
            }
            out.append(']');
        }
        else if (value == null || value instanceof Number || value instanceof Boolean)
        {
            out.append(value);
        }
        else
        {
            writeString(value.toString(), out);
        }
    }

    private static void writeString(String text, StringBuilder out)
    {
        out.append('"');
        for (int i = 0; i < text.length(); ++i)
        {
            char c = text.charAt(i);
            if (c == '"' || c == '\\')
            {
                out.append('\\').append(c);
            }
            else if (c < ' ')
            {
                out.append(String.format("\\u%04x", (int) c));
            }
            else
            {
                out.append(c);
            }
        }
        out.append('"');
    }

    private Object value()
    {
        skipSpace();
        switch (peek())
        {
        case '{':
            return object();
        case '[':
            return list();
        case '"':
            return string();
        default:
            return word();
        }
    }

    private Doc object()
    {
        Doc object = new Doc();
        ++at;
        while (!ends('}', object.isEmpty()))
        {
            skipSpace();
            if (peek() != '"')
            {
                throw error("a key was expected");
            }
            String key = string();
            skipSpace();
            if (peek() != ':')
            {
                throw error("':' was expected");
            }
            ++at;
            object.put(key, value());
        }
        return object;
    }

    private List<Object> list()
    {
        List<Object> list = new ArrayList<>();
        ++at;
        while (!ends(']', list.isEmpty()))
        {
            list.add(value());
        }
        return list;
    }

    /** Steps over the closing bracket or, between two elements, the comma. */
    private boolean ends(char bracket, boolean first)
    {
        skipSpace();
        if (peek() == bracket)
        {
            ++at;
            return true;
        }
        if (!first)
        {
            if (peek() != ',')
            {
                throw error("',' or '" + bracket + "' was expected");
            }
            ++at;
        }
        return false;
    }

    private String string()
    {
        StringBuilder out = new StringBuilder();
        for (++at; peek() != '"'; ++at)
        {
            char c = peek();
            if (c == '\\')
            {
                ++at;
                c = peek();
                int plain = "nrtbf".indexOf(c);
                if (plain >= 0)
                {
                    c = "\n\r\t\b\f".charAt(plain);
                }
                else if (c == 'u' && at + 4 < text.length())
                {
                    c = (char) Integer.parseInt(text.substring(at + 1, at + 5), 16);
                    at += 4;
                }
            }
            out.append(c);
        }
        ++at;
        return out.toString();
    }

    private Object word()
    {
        int start = at;
        while (at < text.length() && ",]} \t\r\n".indexOf(text.charAt(at)) < 0)
        {
            ++at;
        }
        String word = text.substring(start, at);
        switch (word)
        {
        case "true":
            return true;
        case "false":
            return false;
        case "null":
            return null;
        default:
            try
            {
                return word.matches("-?\\d+") ? (Object) Long.valueOf(word) : (Object) Double.valueOf(word);
            }
            catch (NumberFormatException wrong)
            {
                at = start;
                throw error("a value was expected");
            }
        }
    }

    private char peek()
    {
        if (at >= text.length())
        {
            throw error("the text ends too early");
        }
        return text.charAt(at);
    }

    private void skipSpace()
    {
        while (at < text.length() && text.charAt(at) <= ' ')
        {
            ++at;
        }
    }

    private IllegalArgumentException error(String message)
    {
        long line = text.substring(0, Math.min(at, text.length())).chars().filter(c -> c == '\n').count() + 1;
        return new IllegalArgumentException("JSON, line " + line + ": " + message);
    }
}
