using Engine.Assets;
using Engine.Device;
using Tesk.Data;

namespace Tesk.Vantrel;

/// <summary>Which edition of the game runs, and where its portal is. The portal edition sells for gold what others give for videos.</summary>
public sealed class VantrelSettings : AGlobalDataObject<VantrelSettings>
{
    /// <summary>A device can try the other edition: 1 is the portal's, 0 the usual one.</summary>
    public const string EDITION_KEY = "Vantrel.Edition";

    public bool _IsPortalEdition;

    /// <summary>Of the portal's payment service. Empty sells for trial gold that is kept on this device.</summary>
    public string _PortalAddress = "";

    /// <summary>Of the maker's own service for prices and inventories. Empty asks nobody.</summary>
    public string _BackendAddress = "";
    public string _TitleID = "zorvane";

    /// <summary>Where the portal sells its gold.</summary>
    public string _TopUpPage = "";

    /// <summary>Where players see their gold; empty takes the page above.</summary>
    public string _WalletPage = "";

    /// <summary>The picture that the portal shows beside each payment.</summary>
    public string _ItemImage = "";

    /// <summary>With it servers of the portal and the maker know each other. The game has no use for it.</summary>
    public string _ServerKey = "";

    public override void Check(DataReport report)
    {
        base.Check(report);
        foreach (string address in new[] { _PortalAddress, _BackendAddress })
            report.Require(address.Length == 0 || VantrelWeb.MayCarryToken(address), nameof(_PortalAddress), "needs an https address");
    }

    /// <summary>Whether the gold is the game's own and costs nothing.</summary>
    public bool IsTrial => _PortalAddress.Length == 0;

    /// <summary>Whoever shows or sells something asks here which edition runs.</summary>
    public static bool IsPortalEdition => HasInstance && Preferences.GetInt(EDITION_KEY, Instance._IsPortalEdition ? 1 : 0) == 1;
}
