namespace ZARQ.Cameras;

/// <summary>A thing in which a camera may stand, as it has faded by then.</summary>
public interface ILookedThrough
{
    bool IsLookedThrough { get; }
}
