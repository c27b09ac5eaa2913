package server;

import java.util.HashMap;
import java.util.Map;
import java.util.function.Function;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * Counts that last from one answer to the next, such as the player's gold. They begin as "tallies.json" says, else at 0.
 *
 * "tally.gold" is the count; "tally.gold-20" and "tally.gold-param.num*5" change it and are the new one. Another
 * placeholder may be a part of the name: "tally.item[param.itemId]+1" counts "item200201".
 */
final class Tallies
{
    private static final Pattern USE = Pattern.compile("tally\\.(\\w+)(?:\\[([^]]+)])?(?:([+-])([^*]+)(?:\\*(\\d+))?)?");

    private final Map<String, Long> counts = new HashMap<>();

    synchronized void restart(Map<String, Object> beginning)
    {
        counts.clear();
        beginning.forEach((name, count) -> counts.put(name, number(count)));
    }

    /** Null when the placeholder is none of these. */
    synchronized Long value(String placeholder, Function<String, Object> others)
    {
        Matcher use = USE.matcher(placeholder);
        if (!use.matches())
        {
            return null;
        }
        String name = use.group(1) + (use.group(2) == null ? "" : others.apply(use.group(2)));
        if (use.group(3) == null)
        {
            return counts.getOrDefault(name, 0L);
        }
        String amount = use.group(4);
        long change = number(Character.isDigit(amount.charAt(0)) ? amount : others.apply(amount))
            * (use.group(5) == null ? 1 : number(use.group(5)));
        return counts.merge(name, use.group(3).equals("-") ? -change : change, Long::sum);
    }

    private static long number(Object value)
    {
        return value instanceof Number number ? number.longValue()
            : String.valueOf(value).matches("-?\\d{1,18}") ? Long.parseLong(value.toString()) : 0;
    }
}
