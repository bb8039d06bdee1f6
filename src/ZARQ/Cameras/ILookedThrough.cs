namespace ZARQ.Cameras;

/// <summary>What a camera may stand in, as it has faded by then.</summary>
public interface ILookedThrough
{
    bool IsLookedThrough { get; }
}
