namespace Roded.PromoVideos;

public interface IPromotionalService
{
    /// <summary>What is to be shown, or shows; null for nothing.</summary>
    PromotionalContent Content { get; set; }

    void Initialize();
}
