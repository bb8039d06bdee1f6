namespace Roded.Hardware;

/// <summary>How the screen may turn while it has a certain shape.</summary>
public interface IScreenAspectProfile
{
    void Apply();

    bool IsApplicable(float aspect);
}
