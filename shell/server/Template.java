package server;

import java.util.ArrayList;
import java.util.List;
import java.util.Map;
import java.util.function.Function;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * Fills the placeholders of an answer: "${name}" anywhere in a text. A text that is nothing but a placeholder
 * becomes the value itself, so that lists and objects can be handed back.
 */
final class Template
{
    private static final Pattern PLACEHOLDER = Pattern.compile("\\$\\{([^}]+)}");

    private Template()
    {
    }

    static Object fill(Object template, Function<String, Object> values)
    {
        if (template instanceof Map<?, ?> object)
        {
            Doc filled = new Doc();
            object.forEach((key, value) -> filled.put(fillText(key.toString(), values).toString(), fill(value, values)));
            return filled;
        }
        if (template instanceof List<?> list)
        {
            List<Object> filled = new ArrayList<>();
            list.forEach(value -> filled.add(fill(value, values)));
            return filled;
        }
        return template instanceof String text ? fillText(text, values) : template;
    }

    private static Object fillText(String text, Function<String, Object> values)
    {
        Matcher found = PLACEHOLDER.matcher(text);
        if (found.matches())
        {
            return values.apply(found.group(1));
        }
        return found.reset().replaceAll(
            match -> Matcher.quoteReplacement(String.valueOf(values.apply(match.group(1)))));
    }
}
