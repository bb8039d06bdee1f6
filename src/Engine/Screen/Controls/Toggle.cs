using System;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>On or off.</summary>
public class Toggle : Selectable, IPointerClick, ISubmitTarget
{
    private bool _isOn;
    private ToggleGroup? _group;

    public event Action<bool>? ValueChanged;

    /// <summary>Shows only while it is on, with everything below it: a check mark.</summary>
    [Authored]
    public Graphic? Mark { get; set; }

    /// <summary>Only one toggle in a group can be on.</summary>
    [Authored]
    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            if (_group != value)
            {
                IfAlive(_group)?.Unregister(this);
                _group = value;
                Join();
            }
        }
    }

    [Authored]
    public bool IsOn
    {
        get => _isOn;
        set => Set(value, isTold: true);
    }

    /// <summary>Changes the value without telling anybody.</summary>
    public void SetQuietly(bool isOn) => Set(isOn, isTold: false);

    public virtual void OnPointerClicked(PointerEvent pointer) => Turn();

    public virtual void OnSubmitted() => Turn();

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Join();
        ShowMark(isInstant: true);
    }

    protected internal override void OnDisabled()
    {
        IfAlive(_group)?.Unregister(this);
        base.OnDisabled();
    }

    internal void SetInGroup(bool isOn, bool isTold)
    {
        if (_isOn == isOn)
        {
            return;
        }
        _isOn = isOn;
        ShowMark(isInstant: false);
        if (isTold)
        {
            ValueChanged?.Invoke(isOn);
        }
    }

    private void Turn()
    {
        if (CanInteract)
        {
            IsOn = !IsOn;
        }
    }

    private void Set(bool isOn, bool isTold)
    {
        if (_isOn == isOn)
        {
            return;
        }
        if (IsRunning && Alive(_group) && _group.IsActiveAndEnabled)
        {
            _group.Choose(this, isOn, isTold);
            return;
        }
        SetInGroup(isOn, isTold);
    }

    private void Join()
    {
        if (IsRunning && Alive(_group))
        {
            _group.Register(this);
        }
    }

    private void ShowMark(bool isInstant)
    {
        if (!Alive(Mark))
        {
            return;
        }
        foreach (var part in Mark.GetComponentsInChildren<Graphic>())
        {
            part.FadeTint(Color.White.WithAlpha(_isOn ? 1 : 0), isInstant ? 0 : 0.1f);
        }
    }
}
