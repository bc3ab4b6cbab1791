namespace Tesk.GameServices.Authentication.Epic;

public sealed class EOSAuthAdapter : AAuthAdapter;
