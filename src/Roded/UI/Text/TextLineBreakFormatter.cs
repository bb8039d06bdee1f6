using System;
using System.Collections.Generic;
using System.Text;
using Engine;
using Engine.Screen;
using Engine.Screen.Letters;
using Roded.Debugging;

namespace Roded.UI;

/// <summary>Moves signs that must not begin a line down together with the letter before them.</summary>
public static class TextLineBreakFormatter
{
    private const string NeverFirst = "，,。！？：;」』］｝＞》〉－⋯）（、";

    private static readonly List<int> s_starts = [];

    public static void FormatText(TextGraphic text)
    {
        if (!Alive(text))
        {
            Devorni.LogWarning("Cannot find text to reformat.");
            return;
        }
        // Lines end where its room will end, not where it ended before.
        Canvas.ForceLayout();
        while (TryBreakLines(text))
        {
            // Each break changes the lines behind it.
        }
    }

    public static void PrintTextGenerator(TextLayout layout)
    {
        EngineLog.Info("<color=yellow>===PRINTING TEXT GENERATOR INFO===</color>");
        EngineLog.Info($"Size: {layout.Size}, font size: {layout.FontSize}");
        foreach (var line in layout.Lines)
        {
            EngineLog.Info(line.ToString());
        }
    }

    public static void PrintTextGenerationSettings(FontSettings settings)
    {
        EngineLog.Info("<color=yellow>===PRINTING TEXT GENERATOR SETTINGS INFO===</color>");
        EngineLog.Info(settings.ToString());
    }

    private static bool TryBreakLines(TextGraphic text)
    {
        s_starts.Clear();
        foreach (var line in text.Layout.Lines)
        {
            s_starts.Add(line.Start);
        }
        var value = text.Text;
        var result = new StringBuilder(value);
        var shift = 0;
        for (var i = 1; i < s_starts.Count; i++)
        {
            var start = s_starts[i];
            if (start >= value.Length || !IsNeverFirst(value[start]))
            {
                continue;
            }
            var at = start - 1;
            while (at > s_starts[i - 1] && IsNeverFirst(value[at]))
            {
                at--;
            }
            // A line that was broken on purpose, or that would have nothing left, stays as it is.
            if (at > s_starts[i - 1] && value[at] != '\n')
            {
                result.Insert(at + shift++, '\n');
            }
        }
        if (shift > 0)
        {
            text.Text = result.ToString();
        }
        return shift > 0;
    }

    private static bool IsNeverFirst(char sign) => NeverFirst.Contains(sign, StringComparison.Ordinal);
}
