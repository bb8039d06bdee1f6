namespace Engine.Objects;

/// <summary>
/// A component with too much to put away for one frame. When its scene goes in the background, it is asked to do that bit by bit
/// first; its last hooks then have little left to do. Nobody counts on being asked.
/// </summary>
public interface IEndsInSteps
{
    /// <summary>Puts the next thing away and says whether there was one.</summary>
    bool EndNext();
}
