using Roded.Patterns.Observer;

namespace Roded.UI.Components;

/// <summary>For observers of several buttons: whether one of them told this, asked of the button.</summary>
public static class UIButtonExtensions
{
    public static bool IsFired(UIButton button, ISubject subject, object argument) => Alive(button) && button.IsFired(subject, argument);

    public static bool IsDown(UIButton button, ISubject subject, object argument) => Alive(button) && button.IsDown(subject, argument);

    public static bool IsUp(UIButton button, ISubject subject, object argument) => Alive(button) && button.IsUp(subject, argument);

    public static bool IsCanceled(UIButton button, ISubject subject, object argument) => Alive(button) && button.IsCanceled(subject, argument);
}
