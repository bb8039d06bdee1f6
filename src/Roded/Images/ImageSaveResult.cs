namespace Roded.Images;

public enum ImageSaveResult
{
    Success = 0,
    Failure = 1,
}
