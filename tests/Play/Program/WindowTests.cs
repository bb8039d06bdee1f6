namespace Play;

/// <summary>The real window, with the events a real desktop sends.</summary>
public class WindowTests
{
    [ScreenFact]
    public void A_click_that_begins_and_ends_between_two_frames_is_felt()
    {
        using var screen = new VirtualScreen();
        using var game = Player.StartOn(screen, "--scene", "Orchard");
        game.Run(0.1f);
        screen.Do("mousemove", "590", "200", "click", "1", "click", "1");
        game.WaitForField("Basket", "ToyBasket.Count", 2, seconds: 2);
    }
}
