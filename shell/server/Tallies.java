package server;

import java.util.HashMap;
import java.util.Map;
import java.util.function.Function;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * Counts that last from one answer to the next, such as the player's gold. They begin as "tallies.json" says, else at 0.
 *
 * "tally.gold" is the count; "tally.gold-20", "tally.gold-param.num*5" and "tally.left=tally.end/1000" change it and
 * are the new one, which is never below 0. Another placeholder may be a part of the name: "tally.item[param.itemId]+1"
 * counts "item200201".
 */
final class Tallies
{
    private static final Pattern USE = Pattern.compile("tally\\.(\\w+)(?:\\[([^]]+)])?(?:([-+=])(.+))?");
    private static final Pattern FACTOR = Pattern.compile("([*/]?)([^*/]+)");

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
        long amount = product(use.group(4), others);
        long before = use.group(3).equals("=") ? 0 : counts.getOrDefault(name, 0L);
        long count = Math.max(0, use.group(3).equals("-") ? before - amount : before + amount);
        counts.put(name, count);
        return count;
    }

    private static long product(String factors, Function<String, Object> others)
    {
        long product = 1;
        for (Matcher factor = FACTOR.matcher(factors); factor.find();)
        {
            String word = factor.group(2);
            long value = number(Character.isDigit(word.charAt(0)) ? word : others.apply(word));
            product = factor.group(1).equals("/") ? product / Math.max(1, value) : product * value;
        }
        return product;
    }

    private static long number(Object value)
    {
        return value instanceof Number number ? number.longValue()
            : String.valueOf(value).matches("-?\\d{1,18}") ? Long.parseLong(value.toString()) : 0;
    }
}
