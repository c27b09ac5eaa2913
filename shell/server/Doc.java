package server;

import java.util.ArrayList;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;

/**
 * A JSON object: the player, a command's parameters, a reply, a row of a table. It reads as the game does: what is
 * absent is 0 or "", and a number may be written as a text.
 */
public final class Doc extends LinkedHashMap<String, Object>
{
    private static final long serialVersionUID = 1;

    /** Doc.of("itemId", 200201, "count", 3) */
    public static Doc of(Object... keysAndValues)
    {
        Doc doc = new Doc();
        for (int i = 0; i < keysAndValues.length; i += 2)
        {
            doc.put(keysAndValues[i].toString(), keysAndValues[i + 1]);
        }
        return doc;
    }

    // Reading

    public boolean has(String key)
    {
        return containsKey(key);
    }

    public String text(String key)
    {
        return get(key) == null ? "" : get(key).toString();
    }

    public long number(String key)
    {
        return get(key) instanceof Number number ? number.longValue() : (long) real(key);
    }

    public int integer(String key)
    {
        return (int) number(key);
    }

    public double real(String key)
    {
        return text(key).matches("-?\\d+(\\.\\d+)?(E-?\\d+)?") ? Double.parseDouble(text(key)) : 0;
    }

    /** A text such as "1;5|10;45" as its groups of numbers. */
    public List<long[]> groups(String key)
    {
        List<long[]> groups = new ArrayList<>();
        for (String group : text(key).isEmpty() ? new String[0] : text(key).split("\\|"))
        {
            groups.add(List.of(group.split("[;,]")).stream().mapToLong(Long::parseLong).toArray());
        }
        return groups;
    }

    /** The object itself, not a copy; one that is absent is added, empty. */
    public Doc doc(String key)
    {
        return (Doc) computeIfAbsent(key, absent -> new Doc());
    }

    /** Likewise, a list of objects. */
    @SuppressWarnings("unchecked")
    public List<Doc> list(String key)
    {
        return (List<Doc>) computeIfAbsent(key, absent -> new ArrayList<>());
    }

    /** Likewise, a list of texts. */
    @SuppressWarnings("unchecked")
    public List<String> texts(String key)
    {
        return (List<String>) computeIfAbsent(key, absent -> new ArrayList<>());
    }

    /** The first object of a list that has this value, or null: find("building", "uuid", uuid). */
    public Doc find(String list, String key, Object value)
    {
        return find(list(list), key, value);
    }

    /** Likewise: find(members(), "uid", uid). */
    public static Doc find(List<Doc> list, String key, Object value)
    {
        return list.stream().filter(entry -> entry.text(key).equals(value.toString())).findFirst().orElse(null);
    }

    // Changing

    public Doc set(String key, Object value)
    {
        put(key, value);
        return this;
    }

    public Doc setAll(Doc others)
    {
        putAll(others);
        return this;
    }

    /** Objects are changed member by member; all else is replaced. */
    public Doc change(Doc changes)
    {
        changes.forEach((key, value) -> {
            if (value instanceof Doc inner && get(key) instanceof Doc there)
            {
                there.change(inner);
            }
            else
            {
                put(key, value);
            }
        });
        return this;
    }

    /** Gives the new number. */
    public long add(String key, long amount)
    {
        put(key, number(key) + amount);
        return number(key);
    }

    // Copying

    /** With all that lies in it. */
    public Doc copy()
    {
        return (Doc) copyOf(this);
    }

    /** A copy of those members, as far as they are there. */
    public Doc pick(String... keys)
    {
        Doc picked = new Doc();
        List.of(keys).stream().filter(this::has).forEach(key -> picked.put(key, copyOf(get(key))));
        return picked;
    }

    private static Object copyOf(Object value)
    {
        if (value instanceof Map<?, ?> object)
        {
            Doc copy = new Doc();
            object.forEach((key, member) -> copy.put(key.toString(), copyOf(member)));
            return copy;
        }
        return value instanceof List<?> list ? new ArrayList<>(list.stream().map(Doc::copyOf).toList()) : value;
    }
}
