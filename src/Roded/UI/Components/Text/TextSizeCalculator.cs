using System;
using System.Collections.Generic;
using Engine.Screen.Letters;

namespace Roded.UI.Components.Text;

/// <summary>Measures words letter by letter, as a text in space would show them.</summary>
public sealed class TextSizeCalculator
{
    private readonly WorldText _renderer;
    private readonly Dictionary<char, float> _characterDict = [];
    private bool _ignore;

    public TextSizeCalculator(WorldText text)
    {
        _renderer = text;
        Reset();
    }

    /// <summary>The width of the widest line that is shown.</summary>
    public float Width => GetTextWidth(_renderer.Text);

    public float Height => _renderer.Bounds.Size.Y;

    /// <summary>The width of the widest line.</summary>
    public float GetTextWidth(string text)
    {
        Reset();
        var shown = _renderer.Text;
        var (widest, width) = (0f, 0f);
        foreach (var letter in text)
        {
            if (letter == '\n')
            {
                (widest, width) = (MathF.Max(widest, width), 0);
                continue;
            }
            _ignore |= _renderer.IsRich && letter == '<';
            if (!_ignore)
            {
                if (!_characterDict.TryGetValue(letter, out var own))
                {
                    _characterDict[letter] = own = Measure(letter.ToString());
                }
                width += own;
            }
            _ignore &= letter != '>';
        }
        _renderer.Text = shown;
        return MathF.Max(widest, width);
    }

    /// <summary>Must be called when the size of the letters changes.</summary>
    public void Reset()
    {
        _characterDict.Clear();
        var shown = _renderer.Text;
        var letter = Measure("a");
        // A gap alone has nothing to measure.
        _characterDict[' '] = Measure("a a") - 2 * letter;
        _characterDict['a'] = letter;
        _renderer.Text = shown;
    }

    private float Measure(string text)
    {
        _renderer.Text = text;
        return _renderer.Bounds.Size.X;
    }
}
