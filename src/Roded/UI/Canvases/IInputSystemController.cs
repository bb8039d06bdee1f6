namespace Roded.UI;

/// <summary>Switches one of several event systems on and off.</summary>
public interface IInputSystemController
{
    string Id { get; }

    void DisableInputSystem();

    void EnableInputSystem();
}
