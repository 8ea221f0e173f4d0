using System.Reflection;

namespace Talvy;

/// <summary>
/// The theme settings that the title's description may declare, by name: not every build of the title has seasons. What isn't
/// declared reads as none.
/// </summary>
public static class ContentInfoProxy
{
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.Static;

    static readonly string[] s_ThemeFields = [nameof(PlayerPref_Key_AppTheme), nameof(AppTheme_Default), nameof(AppTheme_Original), nameof(AppTheme_ChineseNewYear), nameof(AppTheme_Easter)];

    public static Type? ContentInfoType { get; } = Find();
    public static bool AppThemeIsSupported { get; } = Array.TrueForAll(s_ThemeFields, static name => Text(name) is not null);

    public static string? PlayerPref_Key_AppTheme => Text(nameof(PlayerPref_Key_AppTheme));
    public static string? AppTheme_Default => Text(nameof(AppTheme_Default));
    public static string? AppTheme_Original => Text(nameof(AppTheme_Original));
    public static string? AppTheme_ChineseNewYear => Text(nameof(AppTheme_ChineseNewYear));
    public static string? AppTheme_Easter => Text(nameof(AppTheme_Easter));

    public static bool IsChineseNewYear => IsTrue(nameof(IsChineseNewYear));
    public static bool IsEaster => IsTrue(nameof(IsEaster));

    static Type? Find() => Array.Find(typeof(ContentInfoProxy).Assembly.GetTypes(), static type =>
        type.Namespace == nameof(Talvy) && type.IsSubclassOf(typeof(DezoApp.Content.ContentInfo)));

    static string? Text(string field) => ContentInfoType?.GetField(field, Declared)?.GetValue(null) as string;

    static bool IsTrue(string property) => ContentInfoType?.GetProperty(property, Declared)?.GetValue(null) is true;
}
