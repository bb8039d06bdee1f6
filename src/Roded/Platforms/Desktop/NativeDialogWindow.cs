using System;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Engine.Screen.Controls;
using Engine.Screen.Letters;
using Roded.Flow;
using IButton = Roded.Hardware.IButton;

namespace Roded.Platforms.Plugins;

/// <summary>The dialog itself. The back button is its own while it is open.</summary>
public sealed class NativeDialogWindow : SceneComponent
{
    [Authored]
    private TextGraphic _title;

    [Authored]
    private TextGraphic _message;

    /// <summary>As many as a dialog can have, in their order.</summary>
    [Authored]
    private Button[] _buttons = [];

    /// <summary>The game's own, unless somebody shows another.</summary>
    [Authored]
    private Image _sign;

    [Authored]
    private RectTransform _panel;

    [Authored]
    private RectTransform _buttonRow;

    /// <summary>Answered or not.</summary>
    public event Action Closed;

    private IButton _backButton;
    private bool _isCancellable;
    private bool _isTheEnd;

    public Sprite Sign { set => _sign.Sprite = value; }

    public void Show(string title, string message, string[] labels, bool isCancellable, Action<int> pressed)
    {
        SceneObject.KeepAcrossScenes();
        _title.Text = title;
        _message.Text = message;
        (_isCancellable, _isTheEnd) = (isCancellable, labels.Length == 0);
        for (var i = 0; i < _buttons.Length; i++)
        {
            var index = i;
            _buttons[i].SceneObject.SetActive(i < labels.Length);
            _buttons[i].Clicked += () => pressed(index);
            if (i < labels.Length)
            {
                _buttons[i].SceneObject.GetComponentInChildren<TextGraphic>(includeInactive: true).Text = labels[i];
            }
        }
        if (labels.Length == 0)
        {
            _panel.SizeDelta -= new Vector2(0, _buttonRow.SizeDelta.Y);
        }
        var back = FlowManager.Existing?.BackButton;
        if (Alive(back) && back.IsEnabled)
        {
            _backButton = back;
            _backButton.IsEnabled = false;
        }
    }

    protected override void OnFrame()
    {
        if (!Input.WasPressed(Key.Escape))
        {
            return;
        }
        if (_isTheEnd)
        {
            // A full screen has nothing else to close it with.
            App.Quit();
        }
        else if (_isCancellable)
        {
            Destroy(SceneObject);
        }
    }

    protected override void OnDestroyed()
    {
        if (Alive(_backButton))
        {
            _backButton.IsEnabled = true;
        }
        Guard.Raise(Closed);
    }
}
