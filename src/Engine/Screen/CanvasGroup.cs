using Engine.Objects;

namespace Engine.Screen;

/// <summary>Fades everything below it and decides whether it can be touched.</summary>
public class CanvasGroup : CanvasComponent
{
    private float _alpha = 1;
    private bool _isInteractable = true;

    [Authored]
    public float Alpha
    {
        get => _alpha;
        set
        {
            if (Change(ref _alpha, value))
            {
                MarkChanged();
            }
        }
    }

    /// <summary>Whether controls below it answer. They catch touches all the same.</summary>
    [Authored]
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            if (Change(ref _isInteractable, value))
            {
                TellGroupChanged();
            }
        }
    }

    /// <summary>If this is off, touches reach the things behind.</summary>
    [Authored]
    public bool BlocksTouches { get; set; } = true;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (!_isInteractable)
        {
            TellGroupChanged();
        }
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (!_isInteractable)
        {
            TellGroupChanged();
        }
    }

    private void TellGroupChanged()
    {
        foreach (var component in GetComponentsInChildren<CanvasComponent>())
        {
            component.OnGroupChanged();
        }
    }
}
