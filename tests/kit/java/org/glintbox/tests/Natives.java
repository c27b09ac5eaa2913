package org.glintbox.tests;

import java.io.IOException;
import java.lang.invoke.MethodType;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.List;
import java.util.stream.Collectors;
import java.util.stream.Stream;

/** The native methods that the shell's classes declare. */
public final class Natives
{
    private Natives()
    {
    }

    /** One a line: the name that the core must export, and the method's signature. */
    public static String list(String classFolder) throws IOException, ClassNotFoundException
    {
        Path root = Path.of(classFolder);
        List<String> names;
        try (Stream<Path> files = Files.walk(root))
        {
            names = files.map(file -> root.relativize(file).toString()).filter(name -> name.endsWith(".class")).toList();
        }
        StringBuilder lines = new StringBuilder();
        for (String name : names)
        {
            String className = name.substring(0, name.length() - ".class".length()).replace('/', '.');
            Class<?> type = Class.forName(className, false, Natives.class.getClassLoader());
            lines.append(Stream.of(type.getDeclaredMethods())
                             .filter(method -> Modifier.isNative(method.getModifiers()))
                             .map(method -> describe(className, method))
                             .collect(Collectors.joining()));
        }
        return lines.toString();
    }

    /** The natives of one class: "name signature", one a line. */
    public static String listOf(String className) throws ClassNotFoundException
    {
        return Stream.of(Class.forName(className, false, Natives.class.getClassLoader()).getMethods())
            .filter(method -> Modifier.isNative(method.getModifiers()) && Modifier.isStatic(method.getModifiers()))
            .map(method -> method.getName() + " " + signature(method) + "\n")
            .collect(Collectors.joining());
    }

    /** The public static methods of a class that the core may call: "name signature", one a line. */
    public static String listStatic(String className) throws ClassNotFoundException
    {
        return Stream.of(Class.forName(className, false, Natives.class.getClassLoader()).getMethods())
            .filter(method -> Modifier.isStatic(method.getModifiers()) && !Modifier.isNative(method.getModifiers()))
            .map(method -> method.getName() + " " + signature(method) + "\n")
            .collect(Collectors.joining());
    }

    private static String signature(Method method)
    {
        return MethodType.methodType(method.getReturnType(), method.getParameterTypes()).descriptorString();
    }

    private static String describe(String className, Method method)
    {
        String exported = "Java_" + (className + "." + method.getName()).replace("_", "_1").replace('.', '_');
        return exported + " " + signature(method) + "\n";
    }
}
