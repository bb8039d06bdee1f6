namespace Engine.Drawing;

/// <summary>Works on what a camera has drawn, before anything is drawn over it. It joins and leaves <see cref="Camera.Effects"/> itself.</summary>
public interface IPictureEffect
{
    void Apply(Camera camera);

    /// <summary>Before the camera draws; may send it elsewhere.</summary>
    void Prepare(Camera camera)
    {
    }
}
