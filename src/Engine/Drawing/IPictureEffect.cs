namespace Engine.Drawing;

/// <summary>
/// Changes the picture of a camera before other things are drawn over it. The effect adds itself to <see
/// cref="Camera.Effects"/> and removes itself.
/// </summary>
public interface IPictureEffect
{
    void Apply(Camera camera);

    /// <summary>Before the camera draws; may send it elsewhere.</summary>
    void Prepare(Camera camera)
    {
    }
}
