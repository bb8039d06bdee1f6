using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Localization.Locales;

namespace Roded.Localization.Assets;

/// <summary>A font for some locales, with the changes that make it fit where the usual font stood.</summary>
public sealed class LocalizedFont : IContentHooks
{
    [Authored]
    private string _name = "";

    [Authored]
    private List<Locale> _locales = [];

    [Authored]
    private List<Font> _replacedFonts = [];

    public LocalizedFont()
    {
    }

    public LocalizedFont(Font font, params Locale[] locales)
    {
        ArgumentNullException.ThrowIfNull(font);
        if (locales is not null)
        {
            Font = font;
            _locales.AddRange(locales);
        }
    }

    /// <summary>The locales that it is for, as a name for lists in tools.</summary>
    public string Name => _name;

    [Authored]
    public Font Font { get; set; }

    [Authored]
    public Vector3 Offset { get; set; }

    [Authored]
    public float Scale { get; set; } = 1;

    public IReadOnlyList<Locale> Locales => _locales;

    /// <summary>Empty when it takes the place of every font.</summary>
    public IReadOnlyList<Font> ReplacedFonts => _replacedFonts;

    public string GetName()
    {
        var locales = string.Join(", ", _locales.Select(static locale => locale?.ID).Where(static id => !string.IsNullOrEmpty(id)));
        var replaced = string.Join(", ", (_replacedFonts ?? []).Where(static font => Alive(font)).Select(static font => font.Name));
        return $"{(locales.Length > 0 ? locales + ": " : "")}{(replaced.Length > 0 ? replaced : "*")} {(Alive(Font) ? "→ " + Font.Name : "")}";
    }

    public void BeforeWrite()
    {
        foreach (var locale in _locales)
        {
            locale?.BeforeWrite();
        }
        _name = GetName();
        if (Scale == 0)
        {
            Scale = 1;
        }
    }
}
