using System;
using System.Linq;
using System.Text;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Engine.Screen.Controls;

public enum InputKind
{
    Standard,
    Digits,

    /// <summary>Shows dots.</summary>
    Password,
}

/// <summary>A line that is written into with the keyboard.</summary>
public class InputField : Selectable, IPointerClick, ISubmitTarget
{
    private const float BlinkTime = 0.5f;

    private static readonly Key[] s_keys = [Key.Backspace, Key.Delete, Key.Left, Key.Right, Key.Home, Key.End];

    private readonly KeyRepeat _repeat = new(0.05f);
    private string _text = "";
    private int _caret;
    private double _blinkFrom;
    private Image? _caretLine;

    public event Action<string>? Changed;

    /// <summary>Raised by Enter or Escape, or when another control is selected.</summary>
    public event Action<string>? EditEnded;

    [Authored]
    public string Text
    {
        get => _text;
        set => Set(value, isTold: true);
    }

    /// <summary>Shows the text.</summary>
    [Authored]
    public TextGraphic? TextGraphic { get; set; }

    /// <summary>To be seen while nothing is written.</summary>
    [Authored]
    public Graphic? Placeholder { get; set; }

    /// <summary>0 for no limit.</summary>
    [Authored]
    public int CharacterLimit { get; set; }

    [Authored]
    public InputKind Kind { get; set; }

    public bool IsEditing { get; private set; }

    /// <summary>The position of the next letter.</summary>
    public int Caret
    {
        get => Math.Clamp(_caret, 0, _text.Length);
        set
        {
            _caret = Math.Clamp(value, 0, _text.Length);
            _blinkFrom = Clock.RealTime;
        }
    }

    /// <summary>Changes the text without telling anybody.</summary>
    public void SetQuietly(string text) => Set(text, isTold: false);

    public virtual void OnPointerClicked(PointerEvent pointer)
    {
        if (!CanInteract)
        {
            return;
        }
        Begin();
        if (Alive(TextGraphic) && Canvas.Of(Transform) is { } canvas && TextGraphic.RectTransform.Meet(canvas.RayThrough(pointer.Position)) is { } place)
        {
            Caret = TextGraphic.Layout.IndexAt(place - TextGraphic.TopLeft);
        }
    }

    public override void OnSelected()
    {
        base.OnSelected();
        Begin();
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        End();
    }

    /// <summary>Enter ends writing and begins it again.</summary>
    public virtual void OnSubmitted()
    {
        if (IsEditing)
        {
            End();
        }
        else
        {
            Begin();
        }
    }

    public override void OnMoved(FocusDirection direction)
    {
        // Sideways keys move the caret, if it has anywhere to go.
        if (!IsEditing || _text.Length == 0 || direction is FocusDirection.Up or FocusDirection.Down)
        {
            base.OnMoved(direction);
        }
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    protected internal override void OnDisabled()
    {
        End();
        base.OnDisabled();
    }

    protected internal override void OnFrame()
    {
        if (!IsEditing)
        {
            return;
        }
        if (Input.WasPressed(Key.Escape))
        {
            End();
            return;
        }
        if (Input.TypedText.Length > 0)
        {
            Write(Input.TypedText);
        }
        foreach (var key in s_keys)
        {
            if (_repeat.Counts(key))
            {
                Press(key);
            }
        }
        ShowCaret();
    }

    private void Begin()
    {
        if (!IsEditing && CanInteract)
        {
            IsEditing = true;
            Caret = _text.Length;
        }
    }

    private void End()
    {
        if (IsEditing)
        {
            IsEditing = false;
            ShowCaret();
            EditEnded?.Invoke(_text);
        }
    }

    private void Write(string typed)
    {
        var fitting = string.Concat(typed.EnumerateRunes().Where(sign => !Rune.IsControl(sign) && (Kind != InputKind.Digits || sign.Value is >= '0' and <= '9')));
        if (CharacterLimit > 0)
        {
            var room = Math.Clamp(CharacterLimit - _text.Length, 0, fitting.Length);
            // Half a sign is none.
            fitting = fitting[..(room > 0 && char.IsHighSurrogate(fitting[room - 1]) ? room - 1 : room)];
        }
        var caret = Caret;
        Text = _text.Insert(caret, fitting);
        Caret = caret + fitting.Length;
    }

    private void Press(Key key)
    {
        var caret = Caret;
        int before = caret - LengthBefore(caret), after = caret + LengthAfter(caret);
        switch (key)
        {
            case Key.Backspace:
                Text = _text.Remove(before, caret - before);
                Caret = before;
                break;
            case Key.Delete:
                Text = _text.Remove(caret, after - caret);
                Caret = caret;
                break;
            case Key.Left:
                Caret = before;
                break;
            case Key.Right:
                Caret = after;
                break;
            case Key.Home:
                Caret = 0;
                break;
            case Key.End:
                Caret = _text.Length;
                break;
        }
    }

    // Signs beyond the first 65536 take two places.
    private int LengthBefore(int at) => at > 1 && char.IsSurrogatePair(_text, at - 2) ? 2 : Math.Min(at, 1);

    private int LengthAfter(int at) => at < _text.Length - 1 && char.IsSurrogatePair(_text, at) ? 2 : Math.Min(_text.Length - at, 1);

    private void Set(string? text, bool isTold)
    {
        text ??= "";
        if (text == _text)
        {
            return;
        }
        _text = text;
        _caret = Math.Min(_caret, text.Length);
        Show();
        if (isTold)
        {
            Changed?.Invoke(text);
        }
    }

    private void Show()
    {
        if (Alive(TextGraphic))
        {
            // Marks in the typed text aren't interpreted.
            TextGraphic.IsRich = false;
            TextGraphic.Text = Kind == InputKind.Password ? new string('•', _text.Length) : _text;
        }
        if (Alive(Placeholder))
        {
            Placeholder.ComponentEnabled = _text.Length == 0;
        }
    }

    private void ShowCaret()
    {
        if (!Alive(TextGraphic))
        {
            return;
        }
        if (!Alive(_caretLine))
        {
            if (!IsEditing)
            {
                return;
            }
            _caretLine = new SceneObject("Caret", TextGraphic.Transform).AddComponent<Image>();
            _caretLine.IsTouchTarget = false;
        }
        _caretLine.ComponentEnabled = IsEditing && (Clock.RealTime - _blinkFrom) % (BlinkTime * 2) < BlinkTime;
        if (_caretLine.ComponentEnabled)
        {
            var layout = TextGraphic.Layout;
            var place = TextGraphic.TopLeft + layout.PlaceOf(Caret) + new Vector2(0, layout.FontSize * 0.3f);
            _caretLine.Color = TextGraphic.Color;
            _caretLine.RectTransform.Size = new Vector2(layout.FontSize * 0.07f, layout.FontSize * 1.1f);
            _caretLine.Transform.LocalPosition = place;
        }
    }
}
