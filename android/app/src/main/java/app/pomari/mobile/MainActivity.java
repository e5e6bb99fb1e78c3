package app.pomari.mobile;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
