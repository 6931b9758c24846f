<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="de_DE" sourcelanguage="en">
<context>
    <name>AreaControls</name>
    <message>
        <source>Size of the area (click to change)</source>
        <translation>Größe des Bereichs (zum Ändern klicken)</translation>
    </message>
    <message>
        <source>Unit of the size</source>
        <translation>Einheit der Größe</translation>
    </message>
    <message>
        <source>Refresh screenshot</source>
        <translation>Bildschirmfoto aktualisieren</translation>
    </message>
    <message>
        <source>Hold to see the live screen</source>
        <translation>Gedrückt halten, um den aktuellen Bildschirm zu sehen</translation>
    </message>
    <message>
        <source>Lock aspect ratio (on)</source>
        <translation>Seitenverhältnis sperren (an)</translation>
    </message>
    <message>
        <source>Lock aspect ratio (off)</source>
        <translation>Seitenverhältnis sperren (aus)</translation>
    </message>
</context>
<context>
    <name>BarcodeButton</name>
    <message>
        <source>Click to copy the text</source>
        <translation>Klicken, um den Text zu kopieren</translation>
    </message>
    <message>
        <source>Click to open the address</source>
        <translation>Klicken, um die Adresse zu öffnen</translation>
    </message>
    <message>
        <source>Ctrl+click to open the address</source>
        <translation>Strg+Klick, um die Adresse zu öffnen</translation>
    </message>
</context>
<context>
    <name>ColorBoard</name>
    <message>
        <source>Edit Color</source>
        <translation>Farbe bearbeiten</translation>
    </message>
</context>
<context>
    <name>ColorPicker</name>
    <message>
        <source>%1: next format</source>
        <translation>%1: nächstes Format</translation>
    </message>
    <message>
        <source>%1: RGB/HEX</source>
        <translation>%1: Format</translation>
    </message>
    <message>
        <source>%1: copy the color</source>
        <translation>%1: Farbe kopieren</translation>
    </message>
</context>
<context>
    <name>CommandDialog</name>
    <message>
        <source>Commands explained</source>
        <translation>Erklärung der Befehle</translation>
    </message>
    <message>
        <source>All commands</source>
        <translation>Alle Befehle</translation>
    </message>
    <message>
        <source>Add an option</source>
        <translation>Option hinzufügen</translation>
    </message>
    <message>
        <source>No name</source>
        <translation>Kein Name</translation>
    </message>
    <message>
        <source>Give the command a name first.</source>
        <translation>Geben Sie dem Befehl zuerst einen Namen.</translation>
    </message>
    <message>
        <source>No command</source>
        <translation>Kein Befehl</translation>
    </message>
    <message>
        <source>Enter a command, or choose one of the presets.</source>
        <translation>Geben Sie einen Befehl ein oder wählen Sie eine der Vorlagen.</translation>
    </message>
    <message>
        <source>Remove command</source>
        <translation>Befehl entfernen</translation>
    </message>
    <message>
        <source>Remove &quot;%1&quot; and its key?</source>
        <translation>„%1“ und das zugehörige Tastenkürzel entfernen?</translation>
    </message>
    <message>
        <source>Edit command: %1</source>
        <translation>Befehl bearbeiten: %1</translation>
    </message>
</context>
<context>
    <name>CommandPresets</name>
    <message>
        <source>Tool</source>
        <translation>Werkzeug</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Kopieren</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>Anheften</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Schnellspeichern</translation>
    </message>
    <message>
        <source>Rectangle</source>
        <translation>Rechteck</translation>
    </message>
    <message>
        <source>Ellipse</source>
        <translation>Ellipse</translation>
    </message>
    <message>
        <source>Line</source>
        <translation>Linie</translation>
    </message>
    <message>
        <source>Arrow</source>
        <translation>Pfeil</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Stift</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Textmarker</translation>
    </message>
    <message>
        <source>Mosaic</source>
        <translation>Mosaik</translation>
    </message>
    <message>
        <source>Blur</source>
        <translation>Weichzeichner</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Text</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Nummer</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupe</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Radierer</translation>
    </message>
    <message>
        <source>Do nothing</source>
        <translation>Nichts tun</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1: %2</translation>
    </message>
    <message>
        <source>%1: %2/%3</source>
        <translation>%1: %2/%3</translation>
    </message>
</context>
<context>
    <name>Corvella</name>
    <message>
        <source>Invalid command</source>
        <translation>Ungültiger Befehl</translation>
    </message>
    <message>
        <source>The command can&apos;t be understood. See the help about commands.</source>
        <translation>Der Befehl ist nicht verständlich. Die Hilfe erklärt die Befehle.</translation>
    </message>
    <message>
        <source>Its output names something that is neither a target nor an image file.</source>
        <translation>Als Ausgabe ist etwas angegeben, das weder ein Ziel noch eine Bilddatei ist.</translation>
    </message>
    <message>
        <source>The program is already running and its tray icon is hidden. The command &quot;corvella open-preferences&quot; brings it back.</source>
        <translation>Das Programm läuft bereits und sein Symbol im Infobereich ist ausgeblendet. Der Befehl „corvella open-preferences“ holt es zurück.</translation>
    </message>
    <message>
        <source>The program is already running. You find it in the system tray.</source>
        <translation>Das Programm läuft bereits. Sie finden es im Infobereich.</translation>
    </message>
    <message>
        <source>Pinned images: %1</source>
        <translation>Angeheftete Bilder: %1</translation>
    </message>
    <message>
        <source>Pinned images: %1, %2 of them shown</source>
        <translation>Angeheftete Bilder: %1, davon %2 sichtbar</translation>
    </message>
    <message>
        <source>Group: %1</source>
        <translation>Gruppe: %1</translation>
    </message>
    <message>
        <source>Corvella %1</source>
        <translation>Corvella %1</translation>
    </message>
    <message>
        <source>Snip: %1</source>
        <translation>Aufnehmen: %1</translation>
    </message>
    <message>
        <source>Paste: %1</source>
        <translation>Einfügen: %1</translation>
    </message>
    <message>
        <source>Hotkeys are disabled</source>
        <translation>Tastenkürzel sind deaktiviert</translation>
    </message>
    <message>
        <source>You have the latest version.</source>
        <translation>Sie haben die neueste Version.</translation>
    </message>
    <message>
        <source>Version %1 is available.</source>
        <translation>Version %1 ist verfügbar.</translation>
    </message>
    <message>
        <source>Press %1 or click the tray icon to take a screenshot.</source>
        <translation>Drücken Sie %1 oder klicken Sie auf das Symbol im Infobereich, um ein Bildschirmfoto aufzunehmen.</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot, or let a key of your desktop run this command: corvella snip</source>
        <translation>Klicken Sie auf das Symbol im Infobereich, um ein Bildschirmfoto aufzunehmen, oder weisen Sie in Ihrer Arbeitsumgebung diesem Befehl eine Taste zu: corvella snip</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot.</source>
        <translation>Klicken Sie auf das Symbol im Infobereich, um ein Bildschirmfoto aufzunehmen.</translation>
    </message>
    <message>
        <source>Corvella is running</source>
        <translation>Corvella läuft</translation>
    </message>
    <message>
        <source>Corvella has been updated to %1.</source>
        <translation>Corvella wurde auf %1 aktualisiert.</translation>
    </message>
    <message>
        <source>Click here to see what is new.</source>
        <translation>Klicken Sie hier, um zu sehen, was neu ist.</translation>
    </message>
    <message>
        <source>Hotkey:</source>
        <translation>Tastenkürzel:</translation>
    </message>
    <message>
        <source>Some hotkeys couldn&apos;t be registered</source>
        <translation>Einige Tastenkürzel konnten nicht registriert werden</translation>
    </message>
    <message>
        <source>%1 already exists.
Do you want to replace it?</source>
        <translation>%1 existiert bereits.
Möchten Sie die Datei ersetzen?</translation>
    </message>
    <message>
        <source>Save Image</source>
        <translation>Bild speichern</translation>
    </message>
    <message>
        <source>Don&apos;t ask again</source>
        <translation>Nicht mehr fragen</translation>
    </message>
    <message>
        <source>Image not printed</source>
        <translation>Bild nicht gedruckt</translation>
    </message>
    <message>
        <source>The printer didn&apos;t take the image.</source>
        <translation>Der Drucker hat das Bild nicht angenommen.</translation>
    </message>
    <message>
        <source>Saved to:</source>
        <translation>Gespeichert unter:</translation>
    </message>
    <message>
        <source>Image saved</source>
        <translation>Bild gespeichert</translation>
    </message>
    <message>
        <source>Can&apos;t write the file:</source>
        <translation>Die Datei kann nicht geschrieben werden:</translation>
    </message>
    <message>
        <source>Images not saved yet</source>
        <translation>Bilder noch nicht gespeichert</translation>
    </message>
    <message>
        <source>This folder doesn&apos;t answer:</source>
        <translation>Dieser Ordner antwortet nicht:</translation>
    </message>
    <message>
        <source>Image not saved</source>
        <translation>Bild nicht gespeichert</translation>
    </message>
    <message>
        <source>No image in this file</source>
        <translation>Kein Bild in dieser Datei</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>Bildgruppe nicht gewechselt</translation>
    </message>
    <message>
        <source>There is no group &quot;%1&quot;.</source>
        <translation>Es gibt keine Gruppe „%1“.</translation>
    </message>
    <message>
        <source>File not found</source>
        <translation>Datei nicht gefunden</translation>
    </message>
    <message>
        <source>Command not started</source>
        <translation>Befehl nicht gestartet</translation>
    </message>
    <message>
        <source>There is no program &quot;%1&quot;.</source>
        <translation>Es gibt kein Programm „%1“.</translation>
    </message>
    <message>
        <source>Another Corvella is using those in %1. What you pin now comes back later as a group of its own.</source>
        <translation>Ein anderes Corvella verwendet die Bilder in %1. Was Sie jetzt anheften, kommt später als eigene Gruppe wieder.</translation>
    </message>
    <message>
        <source>The folder %1 is missing. Its images come back with it at a later start, and what you pin now as a group of its own.</source>
        <translation>Der Ordner %1 fehlt. Seine Bilder kommen bei einem späteren Start mit ihm zurück, und was Sie jetzt anheften, als eigene Gruppe.</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available</source>
        <translation>Angeheftete Bilder nicht verfügbar</translation>
    </message>
    <message>
        <source>Image groups not restored</source>
        <translation>Bildgruppen nicht wiederhergestellt</translation>
    </message>
    <message>
        <source>The names of the image groups couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>Die Namen der Bildgruppen konnten nicht gelesen werden. Was von ihnen übrig ist, wird in %1 aufbewahrt.</translation>
    </message>
    <message>
        <source>The program is already running.</source>
        <translation>Das Programm läuft bereits.</translation>
    </message>
    <message>
        <source>Let a key of your desktop run this command to take a screenshot: corvella snip</source>
        <translation>Um ein Bildschirmfoto aufzunehmen, weisen Sie in Ihrer Arbeitsumgebung diesem Befehl eine Taste zu: corvella snip</translation>
    </message>
    <message>
        <source>Press %1 to take a screenshot.</source>
        <translation>Drücken Sie %1, um ein Bildschirmfoto aufzunehmen.</translation>
    </message>
    <message>
        <source>This command opens the menu: corvella show-tray-menu</source>
        <translation>Dieser Befehl öffnet das Menü: corvella show-tray-menu</translation>
    </message>
    <message>
        <source>Not finished</source>
        <translation>Nicht abgeschlossen</translation>
    </message>
    <message>
        <source>The program ends before this is done:</source>
        <translation>Das Programm endet, bevor dies erledigt ist:</translation>
    </message>
    <message>
        <source>No image groups</source>
        <translation>Keine Bildgruppen</translation>
    </message>
    <message>
        <source>They need &quot;Auto backup&quot; in the preferences.</source>
        <translation>Sie brauchen „Automatische Sicherung“ in den Einstellungen.</translation>
    </message>
</context>
<context>
    <name>CustomSnipDialog</name>
    <message>
        <source>s</source>
        <translation>s</translation>
    </message>
    <message>
        <source>Add to presets</source>
        <translation>Zu Vorlagen hinzufügen</translation>
    </message>
    <message>
        <source>Edit presets...</source>
        <translation>Vorlagen bearbeiten...</translation>
    </message>
</context>
<context>
    <name>DesktopNotices</name>
    <message>
        <source>Click here</source>
        <translation>Hier klicken</translation>
    </message>
</context>
<context>
    <name>GlobalShortcutContainer</name>
    <message>
        <source>Snip</source>
        <translation>Aufnehmen</translation>
    </message>
    <message>
        <source>Snip the whole desktop</source>
        <translation>Gesamte Arbeitsfläche aufnehmen</translation>
    </message>
    <message>
        <source>Snip the last area</source>
        <translation>Letzten Bereich aufnehmen</translation>
    </message>
    <message>
        <source>Snip the active window</source>
        <translation>Aktives Fenster aufnehmen</translation>
    </message>
    <message>
        <source>Snip the active screen</source>
        <translation>Aktiven Bildschirm aufnehmen</translation>
    </message>
    <message>
        <source>Custom snip</source>
        <translation>Benutzerdefinierte Aufnahme</translation>
    </message>
    <message>
        <source>Snip in 3 seconds</source>
        <translation>In 3 Sekunden aufnehmen</translation>
    </message>
    <message>
        <source>Snip and copy</source>
        <translation>Aufnehmen und kopieren</translation>
    </message>
    <message>
        <source>Snip and save</source>
        <translation>Aufnehmen und speichern</translation>
    </message>
    <message>
        <source>Snip and recognize text</source>
        <translation>Aufnehmen und Text erkennen</translation>
    </message>
    <message>
        <source>Pick a color</source>
        <translation>Farbe aufnehmen</translation>
    </message>
    <message>
        <source>Scan barcodes</source>
        <translation>Barcodes scannen</translation>
    </message>
    <message>
        <source>Whiteboard</source>
        <translation>Whiteboard</translation>
    </message>
    <message>
        <source>Transparent whiteboard</source>
        <translation>Transparentes Whiteboard</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Einfügen</translation>
    </message>
    <message>
        <source>Convert the clipboard to an image</source>
        <translation>Zwischenablage in ein Bild umwandeln</translation>
    </message>
    <message>
        <source>Convert the clipboard to plain text</source>
        <translation>Zwischenablage in reinen Text umwandeln</translation>
    </message>
    <message>
        <source>Hide/show all images</source>
        <translation>Alle Bilder aus-/einblenden</translation>
    </message>
    <message>
        <source>Toggle mouse click-through</source>
        <translation>Durchlassen von Mausklicks umschalten</translation>
    </message>
    <message>
        <source>Cancel mouse click-through</source>
        <translation>Durchlassen von Mausklicks beenden</translation>
    </message>
    <message>
        <source>Switch to another image group</source>
        <translation>Zu einer anderen Bildgruppe wechseln</translation>
    </message>
    <message>
        <source>Switch to the next image group</source>
        <translation>Zur nächsten Bildgruppe wechseln</translation>
    </message>
    <message>
        <source>Create an image group</source>
        <translation>Bildgruppe erstellen</translation>
    </message>
    <message>
        <source>Image group manager</source>
        <translation>Bildgruppen verwalten</translation>
    </message>
    <message>
        <source>Disable/enable hotkeys</source>
        <translation>Tastenkürzel deaktivieren/aktivieren</translation>
    </message>
    <message>
        <source>Disable/enable hot corners</source>
        <translation>Aktive Ecken deaktivieren/aktivieren</translation>
    </message>
    <message>
        <source>Preferences</source>
        <translation>Einstellungen</translation>
    </message>
    <message>
        <source>Show the tray menu</source>
        <translation>Menü im Infobereich anzeigen</translation>
    </message>
    <message>
        <source>Lets mouse clicks pass through the image under the pointer, or takes them again when none is there.</source>
        <translation>Lässt Mausklicks durch das Bild unter dem Mauszeiger durch. Ist dort keines, nehmen die Bilder wieder Klicks an.</translation>
    </message>
    <message>
        <source>Quick save and copy</source>
        <translation>Schnellspeichern und kopieren</translation>
    </message>
</context>
<context>
    <name>GroupManagerDialog</name>
    <message>
        <source>Remove image groups</source>
        <translation>Bildgruppen entfernen</translation>
    </message>
    <message>
        <source>Do you want to remove the selected groups with all their images (%1)?</source>
        <translation>Möchten Sie die ausgewählten Gruppen mit allen Bildern (%1) entfernen?</translation>
    </message>
</context>
<context>
    <name>HelpDialog</name>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Pages:</source>
        <translation>Seiten:</translation>
    </message>
    <message>
        <source>Getting Started</source>
        <translation>Erste Schritte</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>Tastenbelegung</translation>
    </message>
    <message>
        <source>Command Line Options</source>
        <translation>Befehlszeilenoptionen</translation>
    </message>
    <message>
        <source>Advanced Configs</source>
        <translation>Erweiterte Konfiguration</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>Häufige Fragen</translation>
    </message>
    <message>
        <source>Troubleshooting</source>
        <translation>Problembehebung</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>Änderungsprotokoll</translation>
    </message>
    <message>
        <source>Visit online</source>
        <translation>Online ansehen</translation>
    </message>
</context>
<context>
    <name>HotkeyRow</name>
    <message>
        <source>Edit command</source>
        <translation>Befehl bearbeiten</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1:</translation>
    </message>
</context>
<context>
    <name>ImageGroups</name>
    <message>
        <source>Untitled group</source>
        <translation>Unbenannte Gruppe</translation>
    </message>
    <message>
        <source>The group title should not be empty.</source>
        <translation>Der Gruppentitel darf nicht leer sein.</translation>
    </message>
    <message>
        <source>Rename group</source>
        <translation>Gruppe umbenennen</translation>
    </message>
    <message>
        <source>New title of the group &quot;%1&quot;:</source>
        <translation>Neuer Titel der Gruppe „%1“:</translation>
    </message>
    <message>
        <source>Remove image group</source>
        <translation>Bildgruppe entfernen</translation>
    </message>
    <message>
        <source>Do you want to remove the group &quot;%1&quot; with all its images?</source>
        <translation>Möchten Sie die Gruppe „%1“ mit allen Bildern entfernen?</translation>
    </message>
    <message>
        <source>Images not moved</source>
        <translation>Bilder nicht verschoben</translation>
    </message>
    <message>
        <source>They couldn&apos;t be saved in the other group and stay where they are.</source>
        <translation>Sie konnten nicht in der anderen Gruppe gespeichert werden und bleiben, wo sie sind.</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>Bildgruppe nicht gewechselt</translation>
    </message>
    <message>
        <source>The images of this group can&apos;t be saved at the moment. They stay on the screen.</source>
        <translation>Die Bilder dieser Gruppe können zurzeit nicht gespeichert werden. Sie bleiben auf dem Bildschirm.</translation>
    </message>
    <message>
        <source>Pinned images not restored</source>
        <translation>Angeheftete Bilder nicht wiederhergestellt</translation>
    </message>
    <message>
        <source>Some pinned images couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>Einige angeheftete Bilder konnten nicht gelesen werden. Was von ihnen übrig ist, wird in %1 aufbewahrt.</translation>
    </message>
    <message>
        <source>Image group not created</source>
        <translation>Bildgruppe nicht angelegt</translation>
    </message>
    <message>
        <source>Its folder couldn&apos;t be written to %1.</source>
        <translation>Ihr Ordner konnte nicht in %1 geschrieben werden.</translation>
    </message>
    <message>
        <source>Image group not removed</source>
        <translation>Bildgruppe nicht entfernt</translation>
    </message>
    <message>
        <source>The disk with its images doesn&apos;t answer.</source>
        <translation>Die Festplatte mit ihren Bildern antwortet nicht.</translation>
    </message>
</context>
<context>
    <name>KeybindingModel</name>
    <message>
        <source>Left drag</source>
        <translation>Ziehen mit linker Maustaste</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>Mausrad</translation>
    </message>
    <message>
        <source>Choose an area</source>
        <translation>Bereich auswählen</translation>
    </message>
    <message>
        <source>Choose it from its center</source>
        <translation>Von der Mitte aus aufziehen</translation>
    </message>
    <message>
        <source>Choose a square</source>
        <translation>Quadrat aufziehen</translation>
    </message>
    <message>
        <source>Detect windows or their elements</source>
        <translation>Fenster oder ihre Elemente erkennen</translation>
    </message>
    <message>
        <source>Move the pointer by one pixel</source>
        <translation>Mauszeiger um ein Pixel bewegen</translation>
    </message>
    <message>
        <source>Choose the screen, then all screens</source>
        <translation>Bildschirm auswählen, dann alle Bildschirme</translation>
    </message>
    <message>
        <source>Choose the area of the last snip</source>
        <translation>Bereich der letzten Aufnahme auswählen</translation>
    </message>
    <message>
        <source>With Shift: back to a newer one</source>
        <translation>Mit Umschalt: zurück zu einem neueren</translation>
    </message>
    <message>
        <source>Show an older or newer snip</source>
        <translation>Ältere oder neuere Aufnahme anzeigen</translation>
    </message>
    <message>
        <source>Show the color in another format</source>
        <translation>Farbe in einem anderen Format anzeigen</translation>
    </message>
    <message>
        <source>Copy the color under the pointer</source>
        <translation>Farbe unter dem Mauszeiger kopieren</translation>
    </message>
    <message>
        <source>Show or hide guide lines</source>
        <translation>Hilfslinien ein- oder ausblenden</translation>
    </message>
    <message>
        <source>Quit snipping</source>
        <translation>Aufnahme beenden</translation>
    </message>
    <message>
        <source>Change the area</source>
        <translation>Bereich ändern</translation>
    </message>
    <message>
        <source>Move it by one pixel</source>
        <translation>Um ein Pixel verschieben</translation>
    </message>
    <message>
        <source>Enlarge it by one pixel</source>
        <translation>Um ein Pixel vergrößern</translation>
    </message>
    <message>
        <source>Shrink it by one pixel</source>
        <translation>Um ein Pixel verkleinern</translation>
    </message>
    <message>
        <source>Round its corners</source>
        <translation>Ecken abrunden</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>Anmerkungen hinzufügen</translation>
    </message>
    <message>
        <source>Show or hide the toolbar</source>
        <translation>Werkzeugleiste ein- oder ausblenden</translation>
    </message>
    <message>
        <source>Choose a tool</source>
        <translation>Werkzeug auswählen</translation>
    </message>
    <message>
        <source>Draw thinner or thicker lines</source>
        <translation>Dünnere oder dickere Linien zeichnen</translation>
    </message>
    <message>
        <source>Delete what is selected</source>
        <translation>Ausgewähltes löschen</translation>
    </message>
    <message>
        <source>Undo</source>
        <translation>Rückgängig</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>Ausgabe</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Kopieren</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Speichern</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Schnellspeichern</translation>
    </message>
    <message>
        <source>Pin to the screen</source>
        <translation>Auf dem Bildschirm anheften</translation>
    </message>
    <message>
        <source>Copy the text in the image</source>
        <translation>Text im Bild kopieren</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>Drucken</translation>
    </message>
    <message>
        <source>Pinned images</source>
        <translation>Angeheftete Bilder</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>Zoom</translation>
    </message>
    <message>
        <source>Change the opacity</source>
        <translation>Deckkraft ändern</translation>
    </message>
    <message>
        <source>Rotate to the left</source>
        <translation>Nach links drehen</translation>
    </message>
    <message>
        <source>Rotate to the right</source>
        <translation>Nach rechts drehen</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>Horizontal spiegeln</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>Vertikal spiegeln</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>Graustufen</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>Invertierte Farben</translation>
    </message>
    <message>
        <source>Select all images</source>
        <translation>Alle Bilder auswählen</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>Verwerfen</translation>
    </message>
    <message>
        <source>Move the area by one pixel</source>
        <translation>Bereich um ein Pixel verschieben</translation>
    </message>
    <message>
        <source>Change the pen width</source>
        <translation>Stiftbreite ändern</translation>
    </message>
    <message>
        <source>Choose a smaller or larger element</source>
        <translation>Kleineres oder größeres Element auswählen</translation>
    </message>
    <message>
        <source>Grow or shrink the area</source>
        <translation>Bereich vergrößern oder verkleinern</translation>
    </message>
    <message>
        <source>Frame the element under the pointer</source>
        <translation>Element unter dem Mauszeiger einrahmen</translation>
    </message>
    <message>
        <source>Select the whole screen</source>
        <translation>Ganzen Bildschirm auswählen</translation>
    </message>
    <message>
        <source>Earlier or later area</source>
        <translation>Früherer oder späterer Bereich</translation>
    </message>
    <message>
        <source>Show or hide the captured mouse pointer</source>
        <translation>Aufgenommenen Mauszeiger ein- oder ausblenden</translation>
    </message>
    <message>
        <source>Take the screenshot again</source>
        <translation>Bildschirmfoto erneut aufnehmen</translation>
    </message>
</context>
<context>
    <name>LicenseDialog</name>
    <message>
        <source>Open source licenses</source>
        <translation>Open-Source-Lizenzen</translation>
    </message>
    <message>
        <source>Open source software used in Corvella:</source>
        <translation>In Corvella verwendete Open-Source-Software:</translation>
    </message>
    <message>
        <source>About Qt</source>
        <translation>Über Qt</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
</context>
<context>
    <name>LocalShortcutContainer</name>
    <message>
        <source>The key already runs a command above.</source>
        <translation>Die Taste führt bereits einen Befehl weiter oben aus.</translation>
    </message>
</context>
<context>
    <name>MouseActionEdit</name>
    <message>
        <source>None</source>
        <translation>Keine</translation>
    </message>
    <message>
        <source>Left click</source>
        <translation>Linksklick</translation>
    </message>
    <message>
        <source>Double click</source>
        <translation>Doppelklick</translation>
    </message>
    <message>
        <source>Middle click</source>
        <translation>Mittelklick</translation>
    </message>
    <message>
        <source>Right click</source>
        <translation>Rechtsklick</translation>
    </message>
</context>
<context>
    <name>NamingRulesDialog</name>
    <message>
        <source>the title of the window</source>
        <translation>der Titel des Fensters</translation>
    </message>
    <message>
        <source>its first 20 characters</source>
        <translation>seine ersten 20 Zeichen</translation>
    </message>
    <message>
        <source>an environment variable, such as your login name</source>
        <translation>eine Umgebungsvariable, zum Beispiel Ihr Anmeldename</translation>
    </message>
    <message>
        <source>a dollar sign</source>
        <translation>ein Dollarzeichen</translation>
    </message>
    <message>
        <source>a percent sign</source>
        <translation>ein Prozentzeichen</translation>
    </message>
    <message>
        <source>day: 1 to 31</source>
        <translation>Tag: 1 bis 31</translation>
    </message>
    <message>
        <source>day: 01 to 31</source>
        <translation>Tag: 01 bis 31</translation>
    </message>
    <message>
        <source>day of the week: Mon to Sun</source>
        <translation>Wochentag auf Englisch: Mon bis Sun</translation>
    </message>
    <message>
        <source>day of the week: Monday to Sunday</source>
        <translation>Wochentag auf Englisch: Monday bis Sunday</translation>
    </message>
    <message>
        <source>month: 1 to 12</source>
        <translation>Monat: 1 bis 12</translation>
    </message>
    <message>
        <source>month: 01 to 12</source>
        <translation>Monat: 01 bis 12</translation>
    </message>
    <message>
        <source>month: Jan to Dec</source>
        <translation>Monat auf Englisch: Jan bis Dec</translation>
    </message>
    <message>
        <source>month: January to December</source>
        <translation>Monat auf Englisch: January bis December</translation>
    </message>
    <message>
        <source>year: 00 to 99</source>
        <translation>Jahr: 00 bis 99</translation>
    </message>
    <message>
        <source>year with four digits</source>
        <translation>Jahr mit vier Ziffern</translation>
    </message>
    <message>
        <source>hour: 0 to 23</source>
        <translation>Stunde: 0 bis 23</translation>
    </message>
    <message>
        <source>hour: 00 to 23</source>
        <translation>Stunde: 00 bis 23</translation>
    </message>
    <message>
        <source>minute: 0 to 59</source>
        <translation>Minute: 0 bis 59</translation>
    </message>
    <message>
        <source>minute: 00 to 59</source>
        <translation>Minute: 00 bis 59</translation>
    </message>
    <message>
        <source>second: 0 to 59</source>
        <translation>Sekunde: 0 bis 59</translation>
    </message>
    <message>
        <source>second: 00 to 59</source>
        <translation>Sekunde: 00 bis 59</translation>
    </message>
    <message>
        <source>thousandth of a second: 0 to 999</source>
        <translation>Tausendstelsekunde: 0 bis 999</translation>
    </message>
    <message>
        <source>thousandth of a second: 000 to 999</source>
        <translation>Tausendstelsekunde: 000 bis 999</translation>
    </message>
    <message>
        <source>time zone</source>
        <translation>Zeitzone</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>Benennungsregeln</translation>
    </message>
    <message>
        <source>The end of a name says which type of file it is: %1</source>
        <translation>Die Endung des Namens bestimmt den Dateityp: %1</translation>
    </message>
    <message>
        <source>Examples:</source>
        <translation>Beispiele:</translation>
    </message>
    <message>
        <source>Between two %1 stands what is different for each picture:</source>
        <translation>Zwischen zwei %1 steht, was bei jedem Bild anders ist:</translation>
    </message>
    <message>
        <source>These signs themselves are written twice:</source>
        <translation>Diese Zeichen selbst werden doppelt geschrieben:</translation>
    </message>
    <message>
        <source>Between two %1 stand the parts of the date and the time:</source>
        <translation>Zwischen zwei %1 stehen die Teile von Datum und Uhrzeit:</translation>
    </message>
</context>
<context>
    <name>OcrWorker</name>
    <message>
        <source>The text recognition broke off.</source>
        <translation>Die Texterkennung wurde unerwartet beendet.</translation>
    </message>
    <message>
        <source>Text not recognized</source>
        <translation>Text nicht erkannt</translation>
    </message>
    <message>
        <source>No text was found in the image.</source>
        <translation>Im Bild wurde kein Text gefunden.</translation>
    </message>
</context>
<context>
    <name>OptionsDialog</name>
    <message>
        <source>Preferences</source>
        <translation>Einstellungen</translation>
    </message>
    <message>
        <source>Mouse drag:</source>
        <translation>Ziehen mit der Maus:</translation>
    </message>
    <message>
        <source>* Get the keys from %1</source>
        <translation>* Die Schlüssel erhalten Sie bei %1</translation>
    </message>
    <message>
        <source>$yyyy-MM-dd$ stands for the date and %title% for the title of the window.</source>
        <translation>$yyyy-MM-dd$ steht für das Datum und %title% für den Titel des Fensters.</translation>
    </message>
    <message>
        <source>Quick save writes the image here without asking.</source>
        <translation>Schnellspeichern legt das Bild ohne Nachfrage hier ab.</translation>
    </message>
    <message>
        <source>Copies the text or the path that the image was made from.</source>
        <translation>Kopiert den Text oder den Pfad, aus dem das Bild entstanden ist.</translation>
    </message>
    <message>
        <source>Copy 3C76F4 in place of #3C76F4.</source>
        <translation>3C76F4 statt #3C76F4 kopieren.</translation>
    </message>
    <message>
        <source>Never show lines from the edges of the area to those of the screen.</source>
        <translation>Keine Linien von den Kanten des Bereichs zu den Bildschirmrändern anzeigen.</translation>
    </message>
    <message>
        <source>Show which keys can be pressed.</source>
        <translation>Anzeigen, welche Tasten gedrückt werden können.</translation>
    </message>
    <message>
        <source>After the oldest area comes the latest again.</source>
        <translation>Nach dem ältesten Bereich folgt wieder der neueste.</translation>
    </message>
    <message>
        <source>Also record what was neither saved nor copied.</source>
        <translation>Auch aufzeichnen, was weder gespeichert noch kopiert wurde.</translation>
    </message>
    <message>
        <source>The mouse wheel changes neither the selected window nor the width of pens.</source>
        <translation>Das Mausrad ändert weder das ausgewählte Fenster noch die Stiftbreite.</translation>
    </message>
    <message>
        <source>Dictionaries press Ctrl + C to read the selected text.</source>
        <translation>Wörterbuchprogramme drücken Strg + C, um den ausgewählten Text zu lesen.</translation>
    </message>
    <message>
        <source>Image windows stay when you switch to another desktop.</source>
        <translation>Bildfenster bleiben sichtbar, wenn Sie die Arbeitsfläche wechseln.</translation>
    </message>
    <message>
        <source>The longer side of an image window, in pixels.</source>
        <translation>Die längere Seite eines Bildfensters in Pixeln.</translation>
    </message>
    <message>
        <source>How long the pointer must stay in the corner.</source>
        <translation>Wie lange der Mauszeiger in der Ecke bleiben muss.</translation>
    </message>
    <message>
        <source>How often the position of the pointer is checked.</source>
        <translation>Wie oft die Position des Mauszeigers geprüft wird.</translation>
    </message>
    <message>
        <source>Hours between two checks.</source>
        <translation>Stunden zwischen zwei Suchvorgängen.</translation>
    </message>
    <message>
        <source>Range: %1</source>
        <translation>Wertebereich: %1</translation>
    </message>
    <message>
        <source>Copyright © %1 %2</source>
        <translation>Copyright © %1 %2</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Website</source>
        <translation>Website</translation>
    </message>
    <message>
        <source>Problems and ideas</source>
        <translation>Probleme und Ideen</translation>
    </message>
    <message>
        <source>More</source>
        <translation>Mehr</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>Änderungsprotokoll</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>Häufige Fragen</translation>
    </message>
    <message>
        <source>Contact</source>
        <translation>Kontakt</translation>
    </message>
    <message>
        <source>Translators</source>
        <translation>Übersetzung</translation>
    </message>
    <message>
        <source>Made with</source>
        <translation>Erstellt mit</translation>
    </message>
    <message>
        <source>None</source>
        <translation>Keine</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>Mausrad</translation>
    </message>
    <message>
        <source>Right button drag</source>
        <translation>Ziehen mit rechter Maustaste</translation>
    </message>
    <message>
        <source>Note: you are going to switch to another configuration file. The settings in it be applied and all your current settings will be overridden.

Besides, you should not delete the default configuration file after this operation, because it records where to find your new configuration file.

Are you sure you want to switch to another configuration file?</source>
        <translation>Hinweis: Sie wechseln zu einer anderen Konfigurationsdatei. Die darin enthaltenen Einstellungen werden übernommen und ersetzen alle Ihre aktuellen Einstellungen.

Löschen Sie außerdem danach nicht die Standardkonfigurationsdatei, denn in ihr steht, wo sich Ihre neue Konfigurationsdatei befindet.

Möchten Sie wirklich zu einer anderen Konfigurationsdatei wechseln?</translation>
    </message>
    <message>
        <source>Another configuration file</source>
        <translation>Andere Konfigurationsdatei</translation>
    </message>
    <message>
        <source>This isn&apos;t a configuration file. It was left as it is.</source>
        <translation>Dies ist keine Konfigurationsdatei. Sie wurde unverändert gelassen.</translation>
    </message>
    <message>
        <source>The new place couldn&apos;t be noted in %1. The next start will use the former file again.</source>
        <translation>Der neue Ort konnte nicht in %1 vermerkt werden. Beim nächsten Start wird wieder die bisherige Datei verwendet.</translation>
    </message>
    <message>
        <source>Off</source>
        <translation>Aus</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>Anheften</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Kopieren</translation>
    </message>
    <message>
        <source>Copy and pin</source>
        <translation>Kopieren und anheften</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>Anmerkungen hinzufügen</translation>
    </message>
    <message>
        <source>The toolbar for snipping</source>
        <translation>Werkzeugleiste für Aufnahmen</translation>
    </message>
    <message>
        <source>The toolbars of all images</source>
        <translation>Werkzeugleisten aller Bilder</translation>
    </message>
    <message>
        <source>The palette is on the clipboard.</source>
        <translation>Die Palette ist in der Zwischenablage.</translation>
    </message>
    <message>
        <source>There is no palette on the clipboard.</source>
        <translation>In der Zwischenablage ist keine Palette.</translation>
    </message>
    <message>
        <source>The palette is imported.</source>
        <translation>Die Palette wurde importiert.</translation>
    </message>
    <message>
        <source>Automatic</source>
        <translation>Automatisch</translation>
    </message>
    <message>
        <source>Chinese and English</source>
        <translation>Chinesisch und Englisch</translation>
    </message>
    <message>
        <source>Chinese</source>
        <translation>Chinesisch</translation>
    </message>
    <message>
        <source>Chinese, rare characters</source>
        <translation>Chinesisch, seltene Zeichen</translation>
    </message>
    <message>
        <source>Chinese, simplified</source>
        <translation>Chinesisch, vereinfacht</translation>
    </message>
    <message>
        <source>Chinese, traditional</source>
        <translation>Chinesisch, traditionell</translation>
    </message>
    <message>
        <source>English</source>
        <translation>Englisch</translation>
    </message>
    <message>
        <source>Arabic</source>
        <translation>Arabisch</translation>
    </message>
    <message>
        <source>Bulgarian</source>
        <translation>Bulgarisch</translation>
    </message>
    <message>
        <source>Czech</source>
        <translation>Tschechisch</translation>
    </message>
    <message>
        <source>Danish</source>
        <translation>Dänisch</translation>
    </message>
    <message>
        <source>Dutch</source>
        <translation>Niederländisch</translation>
    </message>
    <message>
        <source>Finnish</source>
        <translation>Finnisch</translation>
    </message>
    <message>
        <source>French</source>
        <translation>Französisch</translation>
    </message>
    <message>
        <source>German</source>
        <translation>Deutsch</translation>
    </message>
    <message>
        <source>Greek</source>
        <translation>Griechisch</translation>
    </message>
    <message>
        <source>Hindi</source>
        <translation>Hindi</translation>
    </message>
    <message>
        <source>Croatian</source>
        <translation>Kroatisch</translation>
    </message>
    <message>
        <source>Hungarian</source>
        <translation>Ungarisch</translation>
    </message>
    <message>
        <source>Indonesian</source>
        <translation>Indonesisch</translation>
    </message>
    <message>
        <source>Italian</source>
        <translation>Italienisch</translation>
    </message>
    <message>
        <source>Japanese</source>
        <translation>Japanisch</translation>
    </message>
    <message>
        <source>Korean</source>
        <translation>Koreanisch</translation>
    </message>
    <message>
        <source>Malay</source>
        <translation>Malaiisch</translation>
    </message>
    <message>
        <source>Norwegian</source>
        <translation>Norwegisch</translation>
    </message>
    <message>
        <source>Polish</source>
        <translation>Polnisch</translation>
    </message>
    <message>
        <source>Portuguese</source>
        <translation>Portugiesisch</translation>
    </message>
    <message>
        <source>Romanian</source>
        <translation>Rumänisch</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>Russisch</translation>
    </message>
    <message>
        <source>Slovenian</source>
        <translation>Slowenisch</translation>
    </message>
    <message>
        <source>Spanish</source>
        <translation>Spanisch</translation>
    </message>
    <message>
        <source>Swedish</source>
        <translation>Schwedisch</translation>
    </message>
    <message>
        <source>Thai</source>
        <translation>Thailändisch</translation>
    </message>
    <message>
        <source>Turkish</source>
        <translation>Türkisch</translation>
    </message>
    <message>
        <source>Ukrainian</source>
        <translation>Ukrainisch</translation>
    </message>
    <message>
        <source>Vietnamese</source>
        <translation>Vietnamesisch</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>Transparent</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>Transparent, nimmt aber Klicks an</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>Dunkles Schachbrettmuster</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>Helles Schachbrettmuster</translation>
    </message>
    <message>
        <source>Custom color</source>
        <translation>Eigene Farbe</translation>
    </message>
    <message>
        <source>Close the image</source>
        <translation>Bild schließen</translation>
    </message>
    <message>
        <source>Destroy the image</source>
        <translation>Bild verwerfen</translation>
    </message>
    <message>
        <source>Choose the background color</source>
        <translation>Hintergrundfarbe auswählen</translation>
    </message>
    <message>
        <source>Corvella pins texts as images.</source>
        <translation>Corvella heftet Texte als Bilder an.</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>Rechteck/Ellipse</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>Linie/Pfeil</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Stift</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Textmarker</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>Mosaik/Weichzeichner</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Text</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Nummer</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupe</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Radierer</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>In die Zwischenablage kopieren</translation>
    </message>
    <message>
        <source>Pin to screen</source>
        <translation>Auf dem Bildschirm anheften</translation>
    </message>
    <message>
        <source>Save to file</source>
        <translation>Als Datei speichern</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Schnellspeichern</translation>
    </message>
    <message>
        <source>No proxy</source>
        <translation>Kein Proxy</translation>
    </message>
    <message>
        <source>System proxy</source>
        <translation>System-Proxy</translation>
    </message>
    <message>
        <source>Checking for updates...</source>
        <translation>Suche nach Aktualisierungen...</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Nach Aktualisierungen suchen</translation>
    </message>
    <message>
        <source>Trace</source>
        <translation>Ablaufverfolgung</translation>
    </message>
    <message>
        <source>Debug</source>
        <translation>Fehlersuche</translation>
    </message>
    <message>
        <source>Info</source>
        <translation>Info</translation>
    </message>
    <message>
        <source>Warnings</source>
        <translation>Warnungen</translation>
    </message>
    <message>
        <source>Errors</source>
        <translation>Fehler</translation>
    </message>
    <message>
        <source>Critical errors</source>
        <translation>Kritische Fehler</translation>
    </message>
    <message>
        <source>There is no log file.</source>
        <translation>Es gibt keine Protokolldatei.</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1:</translation>
    </message>
    <message>
        <source>Standard</source>
        <translation>Standard</translation>
    </message>
    <message>
        <source>Standard with positions</source>
        <translation>Standard mit Positionen</translation>
    </message>
    <message>
        <source>High accuracy</source>
        <translation>Hohe Genauigkeit</translation>
    </message>
    <message>
        <source>High accuracy with positions</source>
        <translation>Hohe Genauigkeit mit Positionen</translation>
    </message>
    <message>
        <source>None</source>
        <comment>color values</comment>
        <translation>Keine</translation>
    </message>
</context>
<context>
    <name>PaintBar</name>
    <message>
        <source>Custom Color</source>
        <translation>Eigene Farbe</translation>
    </message>
    <message>
        <source>Drag to draw a line, or click from point to point to draw a polyline.
Press Tab to switch between lines and arrows.</source>
        <translation>Ziehen Sie, um eine Linie zu zeichnen, oder klicken Sie von Punkt zu Punkt, um einen Linienzug zu zeichnen.
Mit Tab wechseln Sie zwischen Linien und Pfeilen.</translation>
    </message>
    <message>
        <source>Click to switch the effect. Turn the wheel to change its strength.</source>
        <translation>Klicken Sie, um den Effekt zu wechseln. Drehen Sie das Mausrad, um seine Stärke zu ändern.</translation>
    </message>
    <message>
        <source>Redo</source>
        <translation>Wiederholen</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>Rechteck/Ellipse</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>Linie/Pfeil</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Stift</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Textmarker</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>Mosaik/Weichzeichner</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Text</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Nummer</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupe</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Radierer</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>Text erkennen</translation>
    </message>
    <message>
        <source>Bold</source>
        <translation>Fett</translation>
    </message>
    <message>
        <source>Italic</source>
        <translation>Kursiv</translation>
    </message>
    <message>
        <source>Outline</source>
        <translation>Kontur</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Hintergrund</translation>
    </message>
    <message>
        <source>Magnify without annotations</source>
        <translation>Ohne Anmerkungen vergrößern</translation>
    </message>
    <message>
        <source>Switch between line and arrow</source>
        <translation>Zwischen Linie und Pfeil wechseln</translation>
    </message>
    <message>
        <source>Radius:</source>
        <translation>Radius:</translation>
    </message>
    <message>
        <source>Opacity:</source>
        <translation>Deckkraft:</translation>
    </message>
    <message>
        <source>Width:</source>
        <translation>Breite:</translation>
    </message>
    <message>
        <source>Outline Color</source>
        <translation>Konturfarbe</translation>
    </message>
    <message>
        <source>Background Color</source>
        <translation>Hintergrundfarbe</translation>
    </message>
    <message>
        <source>Fill</source>
        <translation>Füllung</translation>
    </message>
    <message>
        <source>Filled rectangle</source>
        <translation>Gefülltes Rechteck</translation>
    </message>
    <message>
        <source>Click to switch between mosaic and blur, turn the wheel to change the strength</source>
        <translation>Klicken, um zwischen Mosaik und Weichzeichner zu wechseln; Mausrad drehen, um die Stärke zu ändern</translation>
    </message>
    <message>
        <source>Click to switch between smooth and sharp pixels, turn the wheel to change the zoom</source>
        <translation>Klicken, um zwischen weichen und scharfen Pixeln zu wechseln; Mausrad drehen, um den Zoom zu ändern</translation>
    </message>
    <message>
        <source>Turn the wheel over a pen to change its width.</source>
        <translation>Drehen Sie das Mausrad über einem Stift, um seine Breite zu ändern.</translation>
    </message>
    <message>
        <source>Shadow Color</source>
        <translation>Schattenfarbe</translation>
    </message>
    <message>
        <source>Border Color</source>
        <translation>Rahmenfarbe</translation>
    </message>
</context>
<context>
    <name>PaintView</name>
    <message>
        <source>Image not pinned</source>
        <translation>Bild nicht angeheftet</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available yet.</source>
        <translation>Angeheftete Bilder sind noch nicht verfügbar.</translation>
    </message>
</context>
<context>
    <name>Paster</name>
    <message>
        <source>Background color</source>
        <translation>Hintergrundfarbe</translation>
    </message>
    <message>
        <source>Destroy images</source>
        <translation>Bilder verwerfen</translation>
    </message>
    <message>
        <source>Close images</source>
        <translation>Bilder schließen</translation>
    </message>
    <message>
        <source>Destroy the %1 selected images? They can&apos;t be brought back.</source>
        <translation>Die %1 ausgewählten Bilder verwerfen? Sie können nicht wiederhergestellt werden.</translation>
    </message>
    <message>
        <source>Close the %1 selected images?</source>
        <translation>Die %1 ausgewählten Bilder schließen?</translation>
    </message>
    <message>
        <source>Ctrl+W closes the image</source>
        <translation>Strg+W schließt das Bild</translation>
    </message>
    <message>
        <source>Clicks go through the image</source>
        <translation>Das Bild lässt Klicks durch</translation>
    </message>
    <message>
        <source>The image takes clicks again</source>
        <translation>Das Bild nimmt wieder Klicks an</translation>
    </message>
    <message>
        <source>Playing</source>
        <translation>Wiedergabe</translation>
    </message>
    <message>
        <source>Paused</source>
        <translation>Pausiert</translation>
    </message>
    <message>
        <source>Speed: %1×</source>
        <translation>Geschwindigkeit: %1×</translation>
    </message>
    <message>
        <source>Color of the image</source>
        <translation>Farbe des Bildes</translation>
    </message>
    <message>
        <source>Images (%1)</source>
        <translation>Bilder (%1)</translation>
    </message>
    <message>
        <source>All files (*)</source>
        <translation>Alle Dateien (*)</translation>
    </message>
    <message>
        <source>Replace image</source>
        <translation>Bild ersetzen</translation>
    </message>
    <message>
        <source>A double click closes an image. This one stays until the next double click.</source>
        <translation>Ein Doppelklick schließt ein Bild. Dieses bleibt bis zum nächsten Doppelklick.</translation>
    </message>
    <message>
        <source>Zoom: %1 %</source>
        <translation>Zoom: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Opacity: %1 %</source>
        <translation>Deckkraft: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Speed: %1 %</source>
        <translation>Geschwindigkeit: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Put the tool away</source>
        <translation>Werkzeug weglegen</translation>
    </message>
    <message>
        <source>Show the whole image</source>
        <translation>Ganzes Bild anzeigen</translation>
    </message>
    <message>
        <source>Turn the thumbnail into an image</source>
        <translation>Miniatur in ein Bild umwandeln</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>Pause</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>Abspielen</translation>
    </message>
    <message>
        <source>Previous frame</source>
        <translation>Vorheriges Einzelbild</translation>
    </message>
    <message>
        <source>Next frame</source>
        <translation>Nächstes Einzelbild</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Kopieren</translation>
    </message>
    <message>
        <source>Copy at 100 %</source>
        <translation>Mit 100&#xa0;% kopieren</translation>
    </message>
    <message>
        <source>Save as...</source>
        <translation>Speichern unter...</translation>
    </message>
    <message>
        <source>Save at 100 % as...</source>
        <translation>Mit 100&#xa0;% speichern unter...</translation>
    </message>
    <message>
        <source>Export the selected images...</source>
        <translation>Ausgewählte Bilder exportieren...</translation>
    </message>
    <message>
        <source>Output options</source>
        <translation>Ausgabeoptionen</translation>
    </message>
    <message>
        <source>Copy the text on the image</source>
        <translation>Text auf dem Bild kopieren</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>Text erkennen</translation>
    </message>
    <message>
        <source>Copy path</source>
        <translation>Pfad kopieren</translation>
    </message>
    <message>
        <source>Copy text</source>
        <translation>Text kopieren</translation>
    </message>
    <message>
        <source>Copy HTML</source>
        <translation>HTML kopieren</translation>
    </message>
    <message>
        <source>Change the color...</source>
        <translation>Farbe ändern...</translation>
    </message>
    <message>
        <source>Copy %1: %2</source>
        <translation>%1 kopieren: %2</translation>
    </message>
    <message>
        <source>Annotation toolbar</source>
        <translation>Anmerkungsleiste</translation>
    </message>
    <message>
        <source>Show annotations</source>
        <translation>Anmerkungen anzeigen</translation>
    </message>
    <message>
        <source>Ignore the text&apos;s format</source>
        <translation>Textformatierung ignorieren</translation>
    </message>
    <message>
        <source>Shadow</source>
        <translation>Schatten</translation>
    </message>
    <message>
        <source>Always on top</source>
        <translation>Immer im Vordergrund</translation>
    </message>
    <message>
        <source>Hide all others</source>
        <translation>Alle anderen ausblenden</translation>
    </message>
    <message>
        <source>Show the others again</source>
        <translation>Die anderen wieder einblenden</translation>
    </message>
    <message>
        <source>Select all</source>
        <translation>Alle auswählen</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>Zoom</translation>
    </message>
    <message>
        <source>Other size...</source>
        <translation>Andere Größe...</translation>
    </message>
    <message>
        <source>Now %1</source>
        <translation>Aktuell %1</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>Weiche Skalierung</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Hintergrund</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>Transparent</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>Transparent, nimmt aber Klicks an</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>Dunkles Schachbrettmuster</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>Helles Schachbrettmuster</translation>
    </message>
    <message>
        <source>Custom color...</source>
        <translation>Eigene Farbe...</translation>
    </message>
    <message>
        <source>Image</source>
        <translation>Bild</translation>
    </message>
    <message>
        <source>Rotate left</source>
        <translation>Nach links drehen</translation>
    </message>
    <message>
        <source>Rotate right</source>
        <translation>Nach rechts drehen</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>Horizontal spiegeln</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>Vertikal spiegeln</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>Graustufen</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>Invertierte Farben</translation>
    </message>
    <message>
        <source>Replace by the clipboard</source>
        <translation>Durch die Zwischenablage ersetzen</translation>
    </message>
    <message>
        <source>Replace by a file...</source>
        <translation>Durch eine Datei ersetzen...</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>Im Ordner anzeigen</translation>
    </message>
    <message>
        <source>Move to group</source>
        <translation>In Gruppe verschieben</translation>
    </message>
    <message>
        <source>New group...</source>
        <translation>Neue Gruppe...</translation>
    </message>
    <message>
        <source>Desktop</source>
        <translation>Arbeitsfläche</translation>
    </message>
    <message>
        <source>All desktops</source>
        <translation>Alle Arbeitsflächen</translation>
    </message>
    <message>
        <source>This desktop</source>
        <translation>Diese Arbeitsfläche</translation>
    </message>
    <message>
        <source>Desktop %1</source>
        <translation>Arbeitsfläche %1</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>Verwerfen</translation>
    </message>
    <message>
        <source>yes</source>
        <translation>ja</translation>
    </message>
    <message>
        <source>no</source>
        <translation>nein</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>Gruppe</translation>
    </message>
    <message>
        <source>Speed</source>
        <translation>Geschwindigkeit</translation>
    </message>
    <message>
        <source>Opacity</source>
        <translation>Deckkraft</translation>
    </message>
    <message>
        <source>Rotation</source>
        <translation>Drehung</translation>
    </message>
    <message>
        <source>Mirrored horizontally</source>
        <translation>Horizontal gespiegelt</translation>
    </message>
    <message>
        <source>Mirrored vertically</source>
        <translation>Vertikal gespiegelt</translation>
    </message>
    <message>
        <source>Inverted</source>
        <translation>Invertierte Farben</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1: %2</translation>
    </message>
    <message>
        <source>Close the %1 selected images? Of these, %2 can be brought back.</source>
        <translation>Die %1 ausgewählten Bilder schließen? Davon lassen sich %2 wiederherstellen.</translation>
    </message>
</context>
<context>
    <name>PinStore</name>
    <message>
        <source>Pinned images not saved</source>
        <translation>Angeheftete Bilder nicht gespeichert</translation>
    </message>
    <message>
        <source>The state of the pinned images couldn&apos;t be written to the disk. Saving it is tried again.</source>
        <translation>Der Zustand der angehefteten Bilder konnte nicht auf die Festplatte geschrieben werden. Das Speichern wird erneut versucht.</translation>
    </message>
    <message>
        <source>Saving the pinned images</source>
        <translation>Speichern der angehefteten Bilder</translation>
    </message>
</context>
<context>
    <name>PinnedWindows</name>
    <message>
        <source>The file holds no image that can be read, or one that is too large:</source>
        <translation>Die Datei enthält kein lesbares Bild oder ein zu großes:</translation>
    </message>
    <message>
        <source>Image not pinned</source>
        <translation>Bild nicht angeheftet</translation>
    </message>
    <message>
        <source>Pin images</source>
        <translation>Bilder anheften</translation>
    </message>
    <message numerus="yes">
        <source>Do you want to pin %n images?</source>
        <translation>
            <numerusform>Möchten Sie %n Bild anheften?</numerusform>
            <numerusform>Möchten Sie %n Bilder anheften?</numerusform>
        </translation>
    </message>
    <message>
        <source>All images take clicks again</source>
        <translation>Alle Bilder nehmen wieder Klicks an</translation>
    </message>
    <message>
        <source>The disk with the file doesn&apos;t answer:</source>
        <translation>Die Festplatte mit der Datei antwortet nicht:</translation>
    </message>
</context>
<context>
    <name>PixelUnitButton</name>
    <message>
        <source>Pixels (px)</source>
        <translation>Pixel (px)</translation>
    </message>
    <message>
        <source>Device-independent pixels (dip)</source>
        <translation>Geräteunabhängige Pixel (dip)</translation>
    </message>
</context>
<context>
    <name>PlusMinusButton</name>
    <message>
        <source>Corner radius: scroll the mouse wheel to change it</source>
        <translation>Eckenradius: zum Ändern das Mausrad drehen</translation>
    </message>
</context>
<context>
    <name>QKeySequenceEdit</name>
    <message>
        <source>Press shortcut</source>
        <translation>Tastenkürzel drücken</translation>
    </message>
</context>
<context>
    <name>QShortcut</name>
    <message>
        <source>Ctrl</source>
        <translation>Strg</translation>
    </message>
    <message>
        <source>Shift</source>
        <translation>Umschalt</translation>
    </message>
    <message>
        <source>Alt</source>
        <translation>Alt</translation>
    </message>
    <message>
        <source>Space</source>
        <translation>Leertaste</translation>
    </message>
    <message>
        <source>Del</source>
        <translation>Entf</translation>
    </message>
    <message>
        <source>Esc</source>
        <translation>Esc</translation>
    </message>
    <message>
        <source>Meta</source>
        <translation>Win</translation>
    </message>
</context>
<context>
    <name>RoundedCornerButton</name>
    <message>
        <source>Rounded corners (%1)</source>
        <translation>Abgerundete Ecken (%1)</translation>
    </message>
    <message>
        <source>on</source>
        <translation>an</translation>
    </message>
    <message>
        <source>off</source>
        <translation>aus</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber</name>
    <message>
        <source>The desktop refuses screenshots</source>
        <translation>Die Arbeitsumgebung verweigert Bildschirmfotos</translation>
    </message>
    <message>
        <source>It was told so once and doesn&apos;t ask again. Click here to be asked at the next capture.</source>
        <translation>Der Zugriff wurde einmal verweigert und wird nicht mehr erfragt. Klicken Sie hier, um bei der nächsten Aufnahme wieder gefragt zu werden.</translation>
    </message>
    <message>
        <source>The desktop provides no screenshots</source>
        <translation>Die Arbeitsumgebung stellt keine Bildschirmfotos bereit</translation>
    </message>
    <message>
        <source>Install its part of xdg-desktop-portal and log in again. sway needs xdg-desktop-portal-wlr, xdg-desktop-portal-gtk and grim.</source>
        <translation>Installieren Sie ihren Teil von xdg-desktop-portal und melden Sie sich neu an. sway braucht xdg-desktop-portal-wlr, xdg-desktop-portal-gtk und grim.</translation>
    </message>
    <message>
        <source>The desktop didn&apos;t answer.</source>
        <translation>Die Arbeitsumgebung hat nicht geantwortet.</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber_x11</name>
    <message>
        <source>The X server hides the screen from programs that it doesn&apos;t trust. With ssh use -Y, not -X.</source>
        <translation>Der X-Server verbirgt den Bildschirm vor Programmen, denen er nicht vertraut. Verwenden Sie bei ssh -Y statt -X.</translation>
    </message>
</context>
<context>
    <name>SettingBinder</name>
    <message>
        <source>Choose a folder</source>
        <translation>Ordner auswählen</translation>
    </message>
    <message>
        <source>Choose a file</source>
        <translation>Datei auswählen</translation>
    </message>
    <message>
        <source>Choose a color</source>
        <translation>Farbe auswählen</translation>
    </message>
    <message>
        <source>Choose a font</source>
        <translation>Schriftart auswählen</translation>
    </message>
    <message>
        <source>Sound files (*.wav)</source>
        <translation>Klangdateien (*.wav)</translation>
    </message>
</context>
<context>
    <name>Settings</name>
    <message>
        <source>Settings can&apos;t be saved</source>
        <translation>Einstellungen können nicht gespeichert werden</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be written. Changes will be lost when the program ends.</source>
        <translation>Die Einstellungsdatei kann nicht geschrieben werden. Änderungen gehen beim Beenden des Programms verloren.</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be read. Until it can, the built-in settings apply and changes are lost when the program ends.</source>
        <translation>Die Einstellungsdatei kann nicht gelesen werden. Bis dies möglich ist, gelten die Standardeinstellungen und Änderungen gehen beim Beenden des Programms verloren.</translation>
    </message>
</context>
<context>
    <name>ShortcutEdit</name>
    <message>
        <source>The shortcut is switched off at the moment.</source>
        <translation>Das Tastenkürzel ist zurzeit ausgeschaltet.</translation>
    </message>
    <message>
        <source>The shortcut is too simple and would not be registered.</source>
        <translation>Das Tastenkürzel ist zu einfach und würde nicht registriert.</translation>
    </message>
    <message>
        <source>The shortcut is already in use.</source>
        <translation>Das Tastenkürzel wird bereits verwendet.</translation>
    </message>
    <message>
        <source>The shortcut has already been registered by another program.</source>
        <translation>Das Tastenkürzel ist bereits von einem anderen Programm registriert.</translation>
    </message>
    <message>
        <source>The shortcut cannot be recognized.</source>
        <translation>Das Tastenkürzel wird nicht erkannt.</translation>
    </message>
</context>
<context>
    <name>SizePresetsDialog</name>
    <message>
        <source>Edit presets</source>
        <translation>Vorlagen bearbeiten</translation>
    </message>
    <message>
        <source>Format:
• For size: width height
• For region: left top width height

• Can name your preset by appending the name at the end of the line
• Can use &quot;---&quot; as seperator

Examples:
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 icon</source>
        <translation>Format:
• Für eine Größe: Breite Höhe
• Für einen Bereich: links oben Breite Höhe

• Am Ende der Zeile kann ein Name für die Vorlage stehen
• „---“ dient als Trennlinie

Beispiele:
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 Symbol</translation>
    </message>
</context>
<context>
    <name>SnipOutput</name>
    <message>
        <source>Click here to open the snip again.</source>
        <translation>Klicken Sie hier, um die Aufnahme wieder zu öffnen.</translation>
    </message>
</context>
<context>
    <name>Snipper</name>
    <message>
        <source>Quit snipping</source>
        <translation>Aufnahme beenden</translation>
    </message>
    <message>
        <source>Do you want to quit snipping?</source>
        <translation>Möchten Sie die Aufnahme beenden?</translation>
    </message>
    <message>
        <source>&amp;Don&apos;t ask again</source>
        <translation>&amp;Nicht mehr fragen</translation>
    </message>
    <message>
        <source>Size of the area</source>
        <translation>Größe des Bereichs</translation>
    </message>
    <message>
        <source>Error: cannot detect display device. Please restart Corvella.</source>
        <translation>Fehler: Es wurde kein Anzeigegerät gefunden. Bitte starten Sie Corvella neu.</translation>
    </message>
    <message>
        <source>No snip was taken</source>
        <translation>Keine Aufnahme erstellt</translation>
    </message>
    <message>
        <source>Another capture is open.</source>
        <translation>Es ist bereits eine andere Aufnahme geöffnet.</translation>
    </message>
    <message>
        <source>No QR code / barcode detected.</source>
        <translation>Kein QR-Code oder Barcode gefunden.</translation>
    </message>
    <message>
        <source>QR code / barcode scan result</source>
        <translation>Scan-Ergebnis (QR-Code/Barcode)</translation>
    </message>
    <message>
        <source>Press Esc twice quickly to leave the whiteboard.</source>
        <translation>Drücken Sie zweimal schnell Esc, um das Whiteboard zu verlassen.</translation>
    </message>
    <message>
        <source>The last area is on none of the screens.</source>
        <translation>Der letzte Bereich liegt auf keinem der Bildschirme.</translation>
    </message>
    <message>
        <source>A file dialog is open.</source>
        <translation>Ein Dateidialog ist offen.</translation>
    </message>
</context>
<context>
    <name>TesseractOcr</name>
    <message>
        <source>The program tesseract failed.</source>
        <translation>Das Programm tesseract ist fehlgeschlagen.</translation>
    </message>
    <message>
        <source>Install the package tesseract-ocr, or choose a web service in the preferences and enter your keys for it.</source>
        <translation>Installieren Sie das Paket tesseract-ocr oder wählen Sie in den Einstellungen einen Webdienst und geben Sie Ihre Schlüssel dafür ein.</translation>
    </message>
</context>
<context>
    <name>TrayMenu</name>
    <message>
        <source>Preferences</source>
        <translation>Einstellungen</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Hilfe</translation>
    </message>
    <message>
        <source>Restart</source>
        <translation>Neu starten</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>Beenden</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>Aufnehmen</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Einfügen</translation>
    </message>
    <message>
        <source>Disable hotkeys</source>
        <translation>Tastenkürzel deaktivieren</translation>
    </message>
    <message>
        <source>Move off-screen images back (%1)</source>
        <translation>Bilder außerhalb des Bildschirms zurückholen (%1)</translation>
    </message>
    <message>
        <source>Hide images</source>
        <translation>Bilder ausblenden</translation>
    </message>
    <message>
        <source>Show images</source>
        <translation>Bilder einblenden</translation>
    </message>
    <message>
        <source>Remove empty groups</source>
        <translation>Leere Gruppen entfernen</translation>
    </message>
    <message>
        <source>New group</source>
        <translation>Neue Gruppe</translation>
    </message>
    <message>
        <source>Group manager</source>
        <translation>Gruppen verwalten</translation>
    </message>
    <message>
        <source>Image groups</source>
        <translation>Bildgruppen</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>Umbenennen</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Entfernen</translation>
    </message>
    <message>
        <source>Open config file</source>
        <translation>Konfigurationsdatei öffnen</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>Protokolldatei öffnen</translation>
    </message>
    <message>
        <source>Flush log</source>
        <translation>Protokoll auf die Festplatte schreiben</translation>
    </message>
    <message>
        <source>Developer</source>
        <translation>Entwickler</translation>
    </message>
    <message>
        <source>New version available</source>
        <translation>Neue Version verfügbar</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Nach Aktualisierungen suchen</translation>
    </message>
    <message>
        <source>Checking for updates</source>
        <translation>Suche nach Aktualisierungen</translation>
    </message>
    <message>
        <source>Clear snip history</source>
        <translation>Frühere Aufnahmen löschen</translation>
    </message>
</context>
<context>
    <name>UpdateChecker</name>
    <message>
        <source>The list of updates is damaged in line %1.</source>
        <translation>Die Liste der Aktualisierungen ist in Zeile %1 beschädigt.</translation>
    </message>
    <message>
        <source>Can&apos;t unpack the update: %1 (error %2)</source>
        <translation>Die Aktualisierung kann nicht entpackt werden: %1 (Fehler %2)</translation>
    </message>
    <message>
        <source>The update has been unpacked.</source>
        <translation>Die Aktualisierung wurde entpackt.</translation>
    </message>
    <message>
        <source>Can&apos;t look for updates: %1</source>
        <translation>Suche nach Aktualisierungen nicht möglich: %1</translation>
    </message>
    <message>
        <source>The download failed: %1</source>
        <translation>Das Herunterladen ist fehlgeschlagen: %1</translation>
    </message>
    <message>
        <source>Downloading the update...</source>
        <translation>Aktualisierung wird heruntergeladen...</translation>
    </message>
    <message>
        <source>the connection was lost.</source>
        <translation>Die Verbindung wurde unterbrochen.</translation>
    </message>
    <message>
        <source>the server answered with error %1.</source>
        <translation>Der Server hat mit dem Fehler %1 geantwortet.</translation>
    </message>
    <message>
        <source>the file isn&apos;t the one that was announced.</source>
        <translation>Die Datei ist nicht die angekündigte.</translation>
    </message>
    <message>
        <source>it can&apos;t be saved in %1. Is the disk full?</source>
        <translation>Die Datei kann nicht in %1 gespeichert werden. Ist die Festplatte voll?</translation>
    </message>
    <message>
        <source>Saved as %1</source>
        <translation>Gespeichert als %1</translation>
    </message>
    <message>
        <source>The update has been downloaded and can be installed now.</source>
        <translation>Die Aktualisierung wurde heruntergeladen und kann jetzt installiert werden.</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Schließen</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>Im Ordner anzeigen</translation>
    </message>
    <message>
        <source>The update couldn&apos;t be downloaded.</source>
        <translation>Die Aktualisierung konnte nicht heruntergeladen werden.</translation>
    </message>
    <message>
        <source>Please try again later.</source>
        <translation>Bitte versuchen Sie es später erneut.</translation>
    </message>
    <message>
        <source>The package has been removed.</source>
        <translation>Das Paket wurde gelöscht.</translation>
    </message>
    <message>
        <source>The package can&apos;t be removed.</source>
        <translation>Das Paket kann nicht gelöscht werden.</translation>
    </message>
</context>
<context>
    <name>UpdaterDialog</name>
    <message>
        <source>Checking...</source>
        <translation>Suche läuft...</translation>
    </message>
    <message>
        <source>Check again</source>
        <translation>Erneut suchen</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>Ausblenden</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
    <message>
        <source>There are no release notes.</source>
        <translation>Es gibt keine Versionshinweise.</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>Aktualisierung</translation>
    </message>
    <message>
        <source>Close the window without the update?</source>
        <translation>Das Fenster ohne Aktualisierung schließen?</translation>
    </message>
</context>
<context>
    <name>WebOcrProvider</name>
    <message>
        <source>The web service answered something unknown.</source>
        <translation>Der Webdienst hat eine unbekannte Antwort gegeben.</translation>
    </message>
    <message>
        <source>Enter your keys for the web service in the preferences, or install the package tesseract-ocr and choose it there.</source>
        <translation>Geben Sie in den Einstellungen Ihre Schlüssel für den Webdienst ein oder installieren Sie das Paket tesseract-ocr und wählen Sie es dort aus.</translation>
    </message>
    <message>
        <source>%1 didn&apos;t answer in time.</source>
        <translation>%1 hat nicht rechtzeitig geantwortet.</translation>
    </message>
    <message>
        <source>%1 refused your keys. Check them in the preferences.</source>
        <translation>%1 hat Ihre Schlüssel abgelehnt. Prüfen Sie sie in den Einstellungen.</translation>
    </message>
    <message>
        <source>%1 answered with the error %2.</source>
        <translation>%1 hat mit dem Fehler %2 geantwortet.</translation>
    </message>
    <message>
        <source>%1 can&apos;t be reached: %2</source>
        <translation>%1 ist nicht erreichbar: %2</translation>
    </message>
    <message>
        <source>The answer of %1 broke off.</source>
        <translation>Die Antwort von %1 brach ab.</translation>
    </message>
</context>
<context>
    <name>commanddialog</name>
    <message>
        <source>Add command</source>
        <translation>Befehl hinzufügen</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>Name:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>Vorlagen</translation>
    </message>
    <message>
        <source>Command:</source>
        <translation>Befehl:</translation>
    </message>
    <message>
        <source>Test</source>
        <translation>Testen</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>Ausnahmen:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>Programmnamen oder -pfade durch Kommas getrennt eingeben (z. B. a.exe, games/*)</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Entfernen</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
<context>
    <name>customsnipdialog</name>
    <message>
        <source>Custom snip</source>
        <translation>Benutzerdefinierte Aufnahme</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>Oben links:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>Vorlage</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>Verzögerung:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
<context>
    <name>groupmanager</name>
    <message>
        <source>Manage Groups</source>
        <translation>Gruppen verwalten</translation>
    </message>
    <message>
        <source>Image groups:</source>
        <translation>Bildgruppen:</translation>
    </message>
</context>
<context>
    <name>keybindingdialog</name>
    <message>
        <source>Key Bindings</source>
        <translation>Tastenbelegung</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Kopieren</translation>
    </message>
</context>
<context>
    <name>newgroup</name>
    <message>
        <source>Create New Group</source>
        <translation>Neue Gruppe erstellen</translation>
    </message>
    <message>
        <source>Group name:</source>
        <translation>Gruppenname:</translation>
    </message>
    <message>
        <source>Activate after creation</source>
        <translation>Nach dem Erstellen aktivieren</translation>
    </message>
</context>
<context>
    <name>optionsdialog</name>
    <message>
        <source>General</source>
        <translation>Allgemein</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>Sprache:</translation>
    </message>
    <message>
        <source>The interface language of Corvella</source>
        <translation>Die Sprache der Benutzeroberfläche von Corvella</translation>
    </message>
    <message>
        <source>Run Corvella when the operating system starts.</source>
        <translation>Corvella beim Start des Betriebssystems ausführen.</translation>
    </message>
    <message>
        <source>Run on system startup</source>
        <translation>Beim Systemstart ausführen</translation>
    </message>
    <message>
        <source>Run as administrator for startup.</source>
        <translation>Beim Systemstart als Administrator ausführen.</translation>
    </message>
    <message>
        <source>As administrator</source>
        <translation>Als Administrator</translation>
    </message>
    <message>
        <source>So that the global hotkeys are effective when the active window has administrator privileges.</source>
        <translation>Damit die globalen Tastenkürzel auch wirken, wenn das aktive Fenster Administratorrechte hat.</translation>
    </message>
    <message>
        <source>Automatically backup the status of the snipping window as well as the image windows, so that they can be recovered the next time you open Corvella.</source>
        <translation>Den Zustand der Aufnahme und der Bildfenster automatisch sichern, damit beides beim nächsten Start von Corvella wiederhergestellt werden kann.</translation>
    </message>
    <message>
        <source>Auto backup</source>
        <translation>Automatische Sicherung</translation>
    </message>
    <message>
        <source>Improve the response speed of snipping by automatically reloading dlls periodically.</source>
        <translation>Beschleunigt den Start der Aufnahme, indem DLLs regelmäßig automatisch neu geladen werden.</translation>
    </message>
    <message>
        <source>Keep responsive</source>
        <translation>Reaktionsschnell bleiben</translation>
    </message>
    <message>
        <source>Add more commands to the tray menu.</source>
        <translation>Weitere Befehle im Menü des Infobereichs anzeigen.</translation>
    </message>
    <message>
        <source>Enhanced tray menu</source>
        <translation>Erweitertes Menü im Infobereich</translation>
    </message>
    <message>
        <source>If checked, image windows will not be scaled when moving across screens of different DPIs.
It&apos;s also useful for remote desktop connections to keep window arrangement.</source>
        <translation>Wenn aktiviert, werden Bildfenster nicht skaliert, wenn sie zwischen Bildschirmen mit verschiedenen DPI-Werten verschoben werden.
Das ist auch bei Remote-Desktop-Verbindungen nützlich, um die Anordnung der Fenster zu erhalten.</translation>
    </message>
    <message>
        <source>Disable window scaling on high DPI</source>
        <translation>Fensterskalierung bei hohen DPI-Werten deaktivieren</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>Protokollstufe:</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>Protokolldatei öffnen</translation>
    </message>
    <message>
        <source>Configuration Storage</source>
        <translation>Speicherort der Konfiguration</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Pfad:</translation>
    </message>
    <message>
        <source>Open containing folder</source>
        <translation>Ordner der Datei öffnen</translation>
    </message>
    <message>
        <source>Open the config file in your default text editor.</source>
        <translation>Die Konfigurationsdatei im Standard-Texteditor öffnen.</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Öffnen</translation>
    </message>
    <message>
        <source>Change the location of the config file.</source>
        <translation>Den Speicherort der Konfigurationsdatei ändern.</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Ändern</translation>
    </message>
    <message>
        <source>Hover over an option to see its detailed explanation.</source>
        <translation>Zeigen Sie mit der Maus auf eine Option, um eine genauere Erklärung zu sehen.</translation>
    </message>
    <message>
        <source>Restore all settings on this page to their default states.</source>
        <translation>Alle Einstellungen auf dieser Seite auf die Standardwerte zurücksetzen.</translation>
    </message>
    <message>
        <source>Restore Defaults</source>
        <translation>Standardwerte wiederherstellen</translation>
    </message>
    <message>
        <source>Interface</source>
        <translation>Oberfläche</translation>
    </message>
    <message>
        <source>Interface font:</source>
        <translation>Schriftart der Oberfläche:</translation>
    </message>
    <message>
        <source>Theme color:</source>
        <translation>Akzentfarbe:</translation>
    </message>
    <message>
        <source>Tray icon:</source>
        <translation>Symbol im Infobereich:</translation>
    </message>
    <message>
        <source>Use default tray icon.</source>
        <translation>Standardsymbol im Infobereich verwenden.</translation>
    </message>
    <message>
        <source>Auto</source>
        <translation>Auto</translation>
    </message>
    <message>
        <source>Use tray icon with custom color.</source>
        <translation>Symbol im Infobereich mit eigener Farbe verwenden.</translation>
    </message>
    <message>
        <source>Set the color for the tray icon.</source>
        <translation>Farbe des Symbols im Infobereich festlegen.</translation>
    </message>
    <message>
        <source>Custom</source>
        <translation>Eigene</translation>
    </message>
    <message>
        <source>Follow system theme</source>
        <translation>Dem Systemdesign folgen</translation>
    </message>
    <message>
        <source>The theme color of Corvella</source>
        <translation>Die Akzentfarbe von Corvella</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupe</translation>
    </message>
    <message>
        <source>Show up automatically for:</source>
        <translation>Automatisch anzeigen für:</translation>
    </message>
    <message>
        <source>Normal snip</source>
        <translation>Normale Aufnahme</translation>
    </message>
    <message>
        <source>Super snip</source>
        <translation>Sofortaufnahme</translation>
    </message>
    <message>
        <source>Color values:</source>
        <translation>Farbwerte:</translation>
    </message>
    <message>
        <source>No &apos;#&apos;</source>
        <translation>Ohne „#“</translation>
    </message>
    <message>
        <source>Show HEX values in uppercase</source>
        <translation>HEX-Werte in Großbuchstaben anzeigen</translation>
    </message>
    <message>
        <source>Color space:</source>
        <translation>Farbraum:</translation>
    </message>
    <message>
        <source>Show:</source>
        <translation>Anzeigen:</translation>
    </message>
    <message>
        <source>Grid lines</source>
        <translation>Gitterlinien</translation>
    </message>
    <message>
        <source>Screen coordinate</source>
        <translation>Bildschirmkoordinaten</translation>
    </message>
    <message>
        <source>Usage tips</source>
        <translation>Bedienungstipps</translation>
    </message>
    <message>
        <source>Magnification level:</source>
        <translation>Vergrößerungsstufe:</translation>
    </message>
    <message>
        <source>Toolbar</source>
        <translation>Werkzeugleiste</translation>
    </message>
    <message>
        <source>Use separate colors for different shapes</source>
        <translation>Eigene Farben für jede Form verwenden</translation>
    </message>
    <message>
        <source>Enable selecting any types of drawn annotations on hovering.
If unchecked, only the active type of annotations can be selected on hovering.</source>
        <translation>Beim Überfahren mit der Maus können alle Arten von Anmerkungen ausgewählt werden.
Wenn nicht aktiviert, nur Anmerkungen der aktiven Art.</translation>
    </message>
    <message>
        <source>Free select</source>
        <translation>Freie Auswahl</translation>
    </message>
    <message>
        <source>Disable reedition for Eraser</source>
        <translation>Nachträgliches Bearbeiten des Radierers deaktivieren</translation>
    </message>
    <message>
        <source>Show &quot;Share&quot; button</source>
        <translation>Schaltfläche „Teilen“ anzeigen</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.
Corvella must not be run as elevated in order to show the &quot;Share&quot; button.</source>
        <translation>Starten Sie Corvella neu, damit die Änderung wirksam wird.
Die Schaltfläche „Teilen“ erscheint nur, wenn Corvella ohne erhöhte Rechte läuft.</translation>
    </message>
    <message>
        <source>Number of pen sizes:</source>
        <translation>Anzahl der Stiftbreiten:</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.</source>
        <translation>Starten Sie Corvella neu, damit die Änderung wirksam wird.</translation>
    </message>
    <message>
        <source>Palette</source>
        <translation>Palette</translation>
    </message>
    <message>
        <source>Number of colors:</source>
        <translation>Anzahl der Farben:</translation>
    </message>
    <message>
        <source>Click or drag the color buttons to customize the palette.</source>
        <translation>Klicken Sie auf die Farbfelder oder ziehen Sie sie, um die Palette anzupassen.</translation>
    </message>
    <message>
        <source>Apply to</source>
        <translation>Anwenden auf</translation>
    </message>
    <message>
        <source>Import from clipboard</source>
        <translation>Aus Zwischenablage importieren</translation>
    </message>
    <message>
        <source>Export to clipboard</source>
        <translation>In Zwischenablage exportieren</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>Aufnehmen</translation>
    </message>
    <message>
        <source>Display</source>
        <translation>Anzeige</translation>
    </message>
    <message>
        <source>Border width:</source>
        <translation>Rahmenbreite:</translation>
    </message>
    <message>
        <source>Set the width of the border around the snipping area.</source>
        <translation>Breite des Rahmens um den Aufnahmebereich festlegen.</translation>
    </message>
    <message>
        <source>px</source>
        <translation>px</translation>
    </message>
    <message>
        <source>Mask color:</source>
        <translation>Maskenfarbe:</translation>
    </message>
    <message>
        <source>The mask color of snipping</source>
        <translation>Die Farbe der Maske bei der Aufnahme</translation>
    </message>
    <message>
        <source>Show anchors around the snipping area.</source>
        <translation>Ziehpunkte um den Aufnahmebereich anzeigen.</translation>
    </message>
    <message>
        <source>Show anchors</source>
        <translation>Ziehpunkte anzeigen</translation>
    </message>
    <message>
        <source>Anchors&apos; border color:</source>
        <translation>Rahmenfarbe der Ziehpunkte:</translation>
    </message>
    <message>
        <source>In the magnifier, show:</source>
        <translation>In der Lupe anzeigen:</translation>
    </message>
    <message>
        <source>Show the mask in the magnifier.</source>
        <translation>Die Maske in der Lupe anzeigen.</translation>
    </message>
    <message>
        <source>mask</source>
        <translation>Maske</translation>
    </message>
    <message>
        <source>Show the border of the snipping area in the magnifier.</source>
        <translation>Den Rahmen des Aufnahmebereichs in der Lupe anzeigen.</translation>
    </message>
    <message>
        <source>border</source>
        <translation>Rahmen</translation>
    </message>
    <message>
        <source>Show the anchors in the magnifier.</source>
        <translation>Die Ziehpunkte in der Lupe anzeigen.</translation>
    </message>
    <message>
        <source>anchors</source>
        <translation>Ziehpunkte</translation>
    </message>
    <message>
        <source>Automatically show the fullscreen cross lines every time you start snipping.</source>
        <translation>Bei jeder Aufnahme automatisch ein Fadenkreuz über den ganzen Bildschirm anzeigen.</translation>
    </message>
    <message>
        <source>Show fullscreen cross lines</source>
        <translation>Bildschirmfüllendes Fadenkreuz anzeigen</translation>
    </message>
    <message>
        <source>Never show auxiliary lines</source>
        <translation>Hilfslinien nie anzeigen</translation>
    </message>
    <message>
        <source>Show key binding tips</source>
        <translation>Tipps zur Tastenbelegung anzeigen</translation>
    </message>
    <message>
        <source>Behavior</source>
        <translation>Verhalten</translation>
    </message>
    <message>
        <source>Auto detect the regions of windows when snipping.</source>
        <translation>Bei der Aufnahme die Bereiche von Fenstern automatisch erkennen.</translation>
    </message>
    <message>
        <source>Auto detect windows</source>
        <translation>Fenster automatisch erkennen</translation>
    </message>
    <message>
        <source>Hide the 1x1 region indicator before you decide the snipping region.</source>
        <translation>Die Anzeige „1 × 1“ ausblenden, solange noch kein Aufnahmebereich gewählt ist.</translation>
    </message>
    <message>
        <source>Hide 1x1</source>
        <translation>1 × 1 ausblenden</translation>
    </message>
    <message>
        <source>Auto detect the regions of UI elements (like buttons and menus) when snipping.</source>
        <translation>Bei der Aufnahme die Bereiche von Bedienelementen (z. B. Schaltflächen und Menüs) automatisch erkennen.</translation>
    </message>
    <message>
        <source>Auto detect UI elements</source>
        <translation>Bedienelemente automatisch erkennen</translation>
    </message>
    <message>
        <source>You can also temporarily toggle it by pressing the Tab key when snipping.</source>
        <translation>Sie können dies bei der Aufnahme auch vorübergehend mit Tab umschalten.</translation>
    </message>
    <message>
        <source>Capture the cursor by default.</source>
        <translation>Den Mauszeiger standardmäßig mit aufnehmen.</translation>
    </message>
    <message>
        <source>Capture the cursor</source>
        <translation>Mauszeiger aufnehmen</translation>
    </message>
    <message>
        <source>You can also show/hide the captured cursor via the ` or ! key when snipping.</source>
        <translation>Sie können den aufgenommenen Mauszeiger bei der Aufnahme auch mit der Taste ` oder ! ein- oder ausblenden.</translation>
    </message>
    <message>
        <source>Disable completely</source>
        <translation>Vollständig deaktivieren</translation>
    </message>
    <message>
        <source>Check this if you never need cursor capture.
You will gain better response time on entering snipping.</source>
        <translation>Aktivieren Sie dies, wenn Sie den Mauszeiger nie aufnehmen.
Die Aufnahme startet dann schneller.</translation>
    </message>
    <message>
        <source>Adjust colors for screenshots taken on HDR monitors</source>
        <translation>Farben von Bildschirmfotos auf HDR-Monitoren anpassen</translation>
    </message>
    <message>
        <source>Quit snipping if any window of other programs is activated.</source>
        <translation>Die Aufnahme beenden, wenn ein Fenster eines anderen Programms aktiviert wird.</translation>
    </message>
    <message>
        <source>Quit snipping if any other window is activated</source>
        <translation>Aufnahme beenden, wenn ein anderes Fenster aktiviert wird</translation>
    </message>
    <message>
        <source>Disable masking when File Dialog is shown</source>
        <translation>Maske ausblenden, solange der Dateidialog geöffnet ist</translation>
    </message>
    <message>
        <source>Default annotation:</source>
        <translation>Standardanmerkung:</translation>
    </message>
    <message>
        <source>Max number of history areas:</source>
        <translation>Max. Anzahl früherer Bereiche:</translation>
    </message>
    <message>
        <source>Loop</source>
        <translation>Reihum</translation>
    </message>
    <message>
        <source>Max number of history records:</source>
        <translation>Max. Anzahl früherer Aufnahmen:</translation>
    </message>
    <message>
        <source>Set the max number of history records for snipping, which are stored in history/snip.</source>
        <translation>Legt fest, wie viele frühere Aufnahmen höchstens in history/snip aufbewahrt werden.</translation>
    </message>
    <message>
        <source>Include unsaved screenshots</source>
        <translation>Auch nicht gespeicherte Bildschirmfotos</translation>
    </message>
    <message>
        <source>Sound Effect</source>
        <translation>Klangeffekt</translation>
    </message>
    <message>
        <source>Sound file:</source>
        <translation>Klangdatei:</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>Abspielen</translation>
    </message>
    <message>
        <source>When:</source>
        <translation>Wann:</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved to clipboard.</source>
        <translation>Einen Klang abspielen, wenn ein Bildschirmfoto in die Zwischenablage kopiert wird.</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>In die Zwischenablage kopieren</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved via Quick Save.</source>
        <translation>Einen Klang abspielen, wenn ein Bildschirmfoto durch Schnellspeichern gespeichert wird.</translation>
    </message>
    <message>
        <source>Quick Save</source>
        <translation>Schnellspeichern</translation>
    </message>
    <message>
        <source>Pick a sound file (.wav).</source>
        <translation>Eine Klangdatei (.wav) auswählen.</translation>
    </message>
    <message>
        <source>Keys</source>
        <translation>Tasten</translation>
    </message>
    <message>
        <source>Disable mouse scrolling</source>
        <translation>Mausrad deaktivieren</translation>
    </message>
    <message>
        <source>Ask for confirmation when Esc is pressed</source>
        <translation>Bei Esc nachfragen</translation>
    </message>
    <message>
        <source>Ignore simulated &quot;Copy&quot; commands from other programs</source>
        <translation>Simulierte „Kopieren“-Befehle anderer Programme ignorieren</translation>
    </message>
    <message>
        <source>Ignore Win key:</source>
        <translation>Win-Taste ignorieren:</translation>
    </message>
    <message>
        <source>Ignore the left Windows key when snipping.</source>
        <translation>Die linke Windows-Taste bei der Aufnahme ignorieren.</translation>
    </message>
    <message>
        <source>Left</source>
        <translation>Links</translation>
    </message>
    <message>
        <source>Ignore the right Windows key when snipping.</source>
        <translation>Die rechte Windows-Taste bei der Aufnahme ignorieren.</translation>
    </message>
    <message>
        <source>Right</source>
        <translation>Rechts</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Aktionen</translation>
    </message>
    <message>
        <source>Double-click:</source>
        <translation>Doppelklick:</translation>
    </message>
    <message>
        <source>Which action to perform for double-click when snipping.</source>
        <translation>Aktion bei einem Doppelklick während der Aufnahme.</translation>
    </message>
    <message>
        <source>then</source>
        <translation>dann</translation>
    </message>
    <message>
        <source>quit snipping</source>
        <translation>Aufnahme beenden</translation>
    </message>
    <message>
        <source>Middle-click:</source>
        <translation>Mittelklick:</translation>
    </message>
    <message>
        <source>Which action to perform for middle-click when snipping.</source>
        <translation>Aktion bei einem Mittelklick während der Aufnahme.</translation>
    </message>
    <message>
        <source>&apos;Enter&apos; key:</source>
        <translation>Eingabetaste:</translation>
    </message>
    <message>
        <source>Which action to perform for pressing &apos;Enter&apos; when snipping.</source>
        <translation>Aktion beim Drücken der Eingabetaste während der Aufnahme.</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Einfügen</translation>
    </message>
    <message>
        <source>Let new image windows have shadows.
You can also find this option in the context menu of individual image window.</source>
        <translation>Neue Bildfenster erhalten einen Schatten.
Sie finden diese Option auch im Kontextmenü jedes Bildfensters.</translation>
    </message>
    <message>
        <source>Window shadow</source>
        <translation>Fensterschatten</translation>
    </message>
    <message>
        <source>Set the color of the window shadow.</source>
        <translation>Farbe des Fensterschattens festlegen.</translation>
    </message>
    <message>
        <source>Enable hotkeys on the context menu of image windows.</source>
        <translation>Tasten im Kontextmenü der Bildfenster aktivieren.</translation>
    </message>
    <message>
        <source>Mnemonics on the context menu</source>
        <translation>Zugriffstasten im Kontextmenü</translation>
    </message>
    <message>
        <source>Default background mode:</source>
        <translation>Standardhintergrund:</translation>
    </message>
    <message>
        <source>Default opacity:</source>
        <translation>Standarddeckkraft:</translation>
    </message>
    <message>
        <source>Set the default opacity for new image windows.
Range: 10 - 100</source>
        <translation>Standarddeckkraft neuer Bildfenster festlegen.
Wertebereich: 10 - 100</translation>
    </message>
    <message>
        <source>Max window size:</source>
        <translation>Max. Fenstergröße:</translation>
    </message>
    <message>
        <source>Fast thumbnail size:</source>
        <translation>Größe der schnellen Miniatur:</translation>
    </message>
    <message>
        <source>If the source is a screenshot, show it where you snipped.
If disabled, it would always be shown at the center of the primary screen.</source>
        <translation>Ein Bildschirmfoto dort anzeigen, wo es aufgenommen wurde.
Wenn deaktiviert, erscheint es immer in der Mitte des Hauptbildschirms.</translation>
    </message>
    <message>
        <source>Use snipping position</source>
        <translation>Aufnahmeposition verwenden</translation>
    </message>
    <message>
        <source>If not checked, zoom to the top-left corner.</source>
        <translation>Wenn nicht aktiviert, wird zur linken oberen Ecke hin gezoomt.</translation>
    </message>
    <message>
        <source>Zoom at mouse position</source>
        <translation>An der Mausposition zoomen</translation>
    </message>
    <message>
        <source>This may cause flickers.</source>
        <translation>Dies kann zu Flackern führen.</translation>
    </message>
    <message>
        <source>Let new images use smooth scaling when zooming.
You can also find this option in the context menu of individual image window.</source>
        <translation>Neue Bilder beim Zoomen weich skalieren.
Sie finden diese Option auch im Kontextmenü jedes Bildfensters.</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>Weiche Skalierung</translation>
    </message>
    <message>
        <source>Pin on all virtual desktops</source>
        <translation>Auf allen virtuellen Arbeitsflächen anheften</translation>
    </message>
    <message>
        <source>Let the &apos;reset&apos; operation work on thumbnail too.</source>
        <translation>„Zurücksetzen“ auch auf Miniaturen anwenden.</translation>
    </message>
    <message>
        <source>Reset on thumbnail</source>
        <translation>Auch Miniaturen zurücksetzen</translation>
    </message>
    <message>
        <source>Let the image window be translucent if its border is flashing.</source>
        <translation>Das Bildfenster durchscheinend anzeigen, solange sein Rahmen blinkt.</translation>
    </message>
    <message>
        <source>Translucent when flashing</source>
        <translation>Beim Blinken durchscheinend</translation>
    </message>
    <message>
        <source>Flash the image windows after you have switched to another image group.</source>
        <translation>Die Bildfenster nach dem Wechsel zu einer anderen Bildgruppe blinken lassen.</translation>
    </message>
    <message>
        <source>Flash after switching to another group</source>
        <translation>Nach dem Wechsel zu einer anderen Gruppe blinken</translation>
    </message>
    <message>
        <source>When you paste, automatically hide all image windows, if any image window is currently flashing.</source>
        <translation>Beim Einfügen automatisch alle Bildfenster ausblenden, falls gerade eines blinkt.</translation>
    </message>
    <message>
        <source>Hide all images if you paste when any image is flashing</source>
        <translation>Beim Einfügen alle Bilder ausblenden, wenn eines blinkt</translation>
    </message>
    <message>
        <source>If not checked, the original window will be automatically hidden for drag-and-drop.</source>
        <translation>Wenn nicht aktiviert, wird das ursprüngliche Fenster beim Ziehen und Ablegen automatisch ausgeblendet.</translation>
    </message>
    <message>
        <source>Preserve the original window for drag-and-drop</source>
        <translation>Ursprüngliches Fenster beim Ziehen und Ablegen behalten</translation>
    </message>
    <message>
        <source>Hide all image windows when File Dialog is shown</source>
        <translation>Alle Bildfenster ausblenden, solange der Dateidialog geöffnet ist</translation>
    </message>
    <message>
        <source>Ask for confirmation on closing multiple images</source>
        <translation>Beim Schließen mehrerer Bilder nachfragen</translation>
    </message>
    <message>
        <source>Ask for confirmation on destroying multiple images</source>
        <translation>Beim Verwerfen mehrerer Bilder nachfragen</translation>
    </message>
    <message>
        <source>When a new image is pasted:</source>
        <translation>Beim Einfügen eines neuen Bildes:</translation>
    </message>
    <message>
        <source>Let the border of a new image window flash.</source>
        <translation>Den Rahmen eines neuen Bildfensters blinken lassen.</translation>
    </message>
    <message>
        <source>Flash</source>
        <translation>Blinken</translation>
    </message>
    <message>
        <source>Let the new image window gain keyboard focus.</source>
        <translation>Das neue Bildfenster erhält den Tastaturfokus.</translation>
    </message>
    <message>
        <source>Activate</source>
        <translation>Aktivieren</translation>
    </message>
    <message>
        <source>Max recoverable closed images:</source>
        <translation>Max. Anzahl wiederherstellbarer Bilder:</translation>
    </message>
    <message>
        <source>A closed image window can be recovered by another pasting if the number of closed images does not reach the limit.
When the limit is reached, the oldest one will be destroyed.</source>
        <translation>Ein geschlossenes Bildfenster kann durch erneutes Einfügen wiederhergestellt werden, solange die Höchstzahl geschlossener Bilder nicht erreicht ist.
Ist sie erreicht, wird das älteste verworfen.</translation>
    </message>
    <message>
        <source>Conversion</source>
        <translation>Umwandlung</translation>
    </message>
    <message>
        <source>Text to Image</source>
        <translation>Text zu Bild</translation>
    </message>
    <message>
        <source>Always treat text as plain text when converting text to image.</source>
        <translation>Text bei der Umwandlung in ein Bild immer als reinen Text behandeln.</translation>
    </message>
    <message>
        <source>Always ignore HTML formats</source>
        <translation>HTML-Formatierung immer ignorieren</translation>
    </message>
    <message>
        <source>If you copy an image file, the first paste will show the image, the second paste will show the file path.
If you copy a non-image file, a paste will immediately show the file path.
If this option is checked, the above features will be disabled.</source>
        <translation>Wenn Sie eine Bilddatei kopieren, erscheint beim ersten Einfügen das Bild, beim zweiten der Dateipfad.
Wenn Sie eine andere Datei kopieren, erscheint sofort der Dateipfad.
Ist diese Option aktiviert, geschieht beides nicht.</translation>
    </message>
    <message>
        <source>Never paste file paths</source>
        <translation>Dateipfade nie einfügen</translation>
    </message>
    <message>
        <source>Page margin:</source>
        <translation>Seitenrand:</translation>
    </message>
    <message>
        <source>The blank space around the text</source>
        <translation>Der freie Raum um den Text</translation>
    </message>
    <message>
        <source>Max width:</source>
        <translation>Max. Breite:</translation>
    </message>
    <message>
        <source>The max width of the image converted from text</source>
        <translation>Die maximale Breite des aus Text erzeugten Bildes</translation>
    </message>
    <message>
        <source>Font:</source>
        <translation>Schriftart:</translation>
    </message>
    <message>
        <source>The font used for plain text conversion</source>
        <translation>Die Schriftart für die Umwandlung von reinem Text</translation>
    </message>
    <message>
        <source>Colors:</source>
        <translation>Farben:</translation>
    </message>
    <message>
        <source>The background color used for plain text conversion</source>
        <translation>Die Hintergrundfarbe für die Umwandlung von reinem Text</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Hintergrund</translation>
    </message>
    <message>
        <source>The text color used for plain text conversion</source>
        <translation>Die Textfarbe für die Umwandlung von reinem Text</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Text</translation>
    </message>
    <message>
        <source>Text-to-image conversion preview</source>
        <translation>Vorschau der Umwandlung von Text in ein Bild</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>Ausgabe</translation>
    </message>
    <message>
        <source>File</source>
        <translation>Datei</translation>
    </message>
    <message>
        <source>Image quality:</source>
        <translation>Bildqualität:</translation>
    </message>
    <message>
        <source>Set the default output image quality.</source>
        <translation>Standardqualität der ausgegebenen Bilder festlegen.</translation>
    </message>
    <message>
        <source>Range: 0 to 100 or -1.
Specify 0 to obtain small compressed files, 100 for large uncompressed files.
Specify -1 to let Corvella decide for you.</source>
        <translation>Wertebereich: 0 bis 100 oder -1.
0 ergibt kleine, komprimierte Dateien, 100 große, unkomprimierte Dateien.
Bei -1 entscheidet Corvella.</translation>
    </message>
    <message>
        <source>Manual Save</source>
        <translation>Manuelles Speichern</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>Dateiname:</translation>
    </message>
    <message>
        <source>Preview:</source>
        <translation>Vorschau:</translation>
    </message>
    <message>
        <source>Remember last used image extension</source>
        <translation>Zuletzt verwendete Dateiendung merken</translation>
    </message>
    <message>
        <source>Show notification</source>
        <translation>Benachrichtigung anzeigen</translation>
    </message>
    <message>
        <source>Browse the quick save folder.</source>
        <translation>Den Ordner für das Schnellspeichern öffnen.</translation>
    </message>
    <message>
        <source>Open Folder</source>
        <translation>Ordner öffnen</translation>
    </message>
    <message>
        <source>Change the quick save folder.</source>
        <translation>Den Ordner für das Schnellspeichern ändern.</translation>
    </message>
    <message>
        <source>Change Folder</source>
        <translation>Ordner ändern</translation>
    </message>
    <message>
        <source>Auto Save</source>
        <translation>Automatisches Speichern</translation>
    </message>
    <message>
        <source>Automatically save every screenshot will be saved to this folder.</source>
        <translation>Jedes Bildschirmfoto wird automatisch in diesem Ordner gespeichert.</translation>
    </message>
    <message>
        <source>Browse the auto save folder.</source>
        <translation>Den Ordner für das automatische Speichern öffnen.</translation>
    </message>
    <message>
        <source>Change the auto save folder.</source>
        <translation>Den Ordner für das automatische Speichern ändern.</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>Benennungsregeln</translation>
    </message>
    <message>
        <source>Clipboard</source>
        <translation>Zwischenablage</translation>
    </message>
    <message>
        <source>Copy as Windows Bitmap:</source>
        <translation>Als Windows-Bitmap kopieren:</translation>
    </message>
    <message>
        <source>Let the image be copied as Windows Bitmap, so that you
can then paste it into some special applications.
However, in the meantime, the alpha channel of the image is lost.</source>
        <translation>Das Bild wird als Windows-Bitmap kopiert, damit Sie
es in bestimmte Anwendungen einfügen können.
Dabei geht allerdings der Alphakanal des Bildes verloren.</translation>
    </message>
    <message>
        <source>Screenshot</source>
        <translation>Bildschirmfoto</translation>
    </message>
    <message>
        <source>Image windows</source>
        <translation>Bildfenster</translation>
    </message>
    <message>
        <source>Copy image as file:</source>
        <translation>Bild als Datei kopieren:</translation>
    </message>
    <message>
        <source>Always</source>
        <translation>Immer</translation>
    </message>
    <message>
        <source>Disable</source>
        <translation>Deaktivieren</translation>
    </message>
    <message>
        <source>Text Recognition</source>
        <translation>Texterkennung</translation>
    </message>
    <message>
        <source>Play sound on completion</source>
        <translation>Nach Abschluss einen Klang abspielen</translation>
    </message>
    <message>
        <source>OCR engine:</source>
        <translation>OCR-Engine:</translation>
    </message>
    <message>
        <source>Preferred language:</source>
        <translation>Bevorzugte Sprache:</translation>
    </message>
    <message>
        <source>* Requires Windows 10 version 1903 or higher</source>
        <translation>* Erfordert Windows 10 Version 1903 oder neuer</translation>
    </message>
    <message>
        <source>* Requires macOS 12  (Monterey) or later</source>
        <translation>* Erfordert macOS 12 (Monterey) oder neuer</translation>
    </message>
    <message>
        <source>API:</source>
        <translation>API:</translation>
    </message>
    <message>
        <source>API key:</source>
        <translation>API-Schlüssel:</translation>
    </message>
    <message>
        <source>Secret key:</source>
        <translation>Geheimer Schlüssel:</translation>
    </message>
    <message>
        <source>Secret id:</source>
        <translation>Geheime ID:</translation>
    </message>
    <message>
        <source>Engine:</source>
        <translation>Engine:</translation>
    </message>
    <message>
        <source>Executable:</source>
        <translation>Programmdatei:</translation>
    </message>
    <message>
        <source>Options:</source>
        <translation>Optionen:</translation>
    </message>
    <message>
        <source>* Requires installation of &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</source>
        <translation>* Erfordert die Installation von &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</translation>
    </message>
    <message>
        <source>Control</source>
        <translation>Steuerung</translation>
    </message>
    <message>
        <source>Global Hotkeys</source>
        <translation>Globale Tastenkürzel</translation>
    </message>
    <message>
        <source>Add custom hotkey</source>
        <translation>Eigenes Tastenkürzel hinzufügen</translation>
    </message>
    <message>
        <source>Add new command</source>
        <translation>Neuen Befehl hinzufügen</translation>
    </message>
    <message>
        <source>Super Snip</source>
        <translation>Sofortaufnahme</translation>
    </message>
    <message>
        <source>In-App Shortcuts</source>
        <translation>Tastenkürzel im Programm</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>Tastenbelegung</translation>
    </message>
    <message>
        <source>Mouse</source>
        <translation>Maus</translation>
    </message>
    <message>
        <source>Image Operations</source>
        <translation>Bildaktionen</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>Zoom:</translation>
    </message>
    <message>
        <source>or</source>
        <translation>oder</translation>
    </message>
    <message>
        <source>Adjust opacity:</source>
        <translation>Deckkraft anpassen:</translation>
    </message>
    <message>
        <source>Close image:</source>
        <translation>Bild schließen:</translation>
    </message>
    <message>
        <source>Reset image:</source>
        <translation>Bild zurücksetzen:</translation>
    </message>
    <message>
        <source>Fast thumbnail:</source>
        <translation>Schnelle Miniatur:</translation>
    </message>
    <message>
        <source>Copy text:</source>
        <translation>Text kopieren:</translation>
    </message>
    <message>
        <source>Selection thumbnail:</source>
        <translation>Miniatur der Auswahl:</translation>
    </message>
    <message>
        <source>* If conflicted, the upper operation will be matched</source>
        <translation>* Bei Überschneidungen gilt die weiter oben stehende Aktion</translation>
    </message>
    <message>
        <source>Tray Icon</source>
        <translation>Symbol im Infobereich</translation>
    </message>
    <message>
        <source>Left click:</source>
        <translation>Linksklick:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>Vorlagen</translation>
    </message>
    <message>
        <source>Middle click:</source>
        <translation>Mittelklick:</translation>
    </message>
    <message>
        <source>Right click:</source>
        <translation>Rechtsklick:</translation>
    </message>
    <message>
        <source>Hot Corner</source>
        <translation>Aktive Ecken</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>Aktivieren</translation>
    </message>
    <message>
        <source>Corner size:</source>
        <translation>Größe der Ecken:</translation>
    </message>
    <message>
        <source>Trigger delay:</source>
        <translation>Auslöseverzögerung:</translation>
    </message>
    <message>
        <source>ms</source>
        <translation>ms</translation>
    </message>
    <message>
        <source>Check interval:</source>
        <translation>Prüfintervall:</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>Ausnahmen:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>Programmnamen oder -pfade durch Kommas getrennt eingeben (z. B. a.exe, games/*)</translation>
    </message>
    <message>
        <source>Function</source>
        <translation>Funktion</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>Oben links:</translation>
    </message>
    <message>
        <source>Top right:</source>
        <translation>Oben rechts:</translation>
    </message>
    <message>
        <source>Bottom left:</source>
        <translation>Unten links:</translation>
    </message>
    <message>
        <source>Bottom right:</source>
        <translation>Unten rechts:</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>Aktualisierung</translation>
    </message>
    <message>
        <source>Be the first to test new features of Corvella!</source>
        <translation>Neue Funktionen von Corvella vor allen anderen testen!</translation>
    </message>
    <message>
        <source>Include beta builds</source>
        <translation>Auch Betaversionen</translation>
    </message>
    <message>
        <source>Beta versions may contain more bugs.
Please report to the developer if you find any.</source>
        <translation>Betaversionen können mehr Fehler enthalten.
Bitte melden Sie gefundene Fehler dem Entwickler.</translation>
    </message>
    <message>
        <source>Check for updates on startup</source>
        <translation>Beim Start nach Aktualisierungen suchen</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>Verzögerung:</translation>
    </message>
    <message>
        <source>s</source>
        <translation>s</translation>
    </message>
    <message>
        <source>Every</source>
        <translation>Alle</translation>
    </message>
    <message>
        <source>h</source>
        <translation>h</translation>
    </message>
    <message>
        <source>Proxy</source>
        <translation>Proxy</translation>
    </message>
    <message>
        <source>Proxy type:</source>
        <translation>Proxytyp:</translation>
    </message>
    <message>
        <source>Server:</source>
        <translation>Server:</translation>
    </message>
    <message>
        <source>Proxy server requires password</source>
        <translation>Proxyserver erfordert ein Passwort</translation>
    </message>
    <message>
        <source>Username:</source>
        <translation>Benutzername:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Passwort:</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Nach Aktualisierungen suchen</translation>
    </message>
    <message>
        <source>About</source>
        <translation>Über</translation>
    </message>
    <message>
        <source>Version</source>
        <translation>Version</translation>
    </message>
    <message>
        <source>Open source software used in Corvella</source>
        <translation>In Corvella verwendete Open-Source-Software</translation>
    </message>
    <message>
        <source>Licenses</source>
        <translation>Lizenzen</translation>
    </message>
    <message>
        <source>Rate</source>
        <translation>Bewerten</translation>
    </message>
    <message>
        <source>Contact:</source>
        <translation>Kontakt:</translation>
    </message>
</context>
<context>
    <name>outputoptionswidget</name>
    <message>
        <source>Output Options:</source>
        <translation>Ausgabeoptionen:</translation>
    </message>
    <message>
        <source>Shadow:</source>
        <translation>Schatten:</translation>
    </message>
    <message>
        <source>Border:</source>
        <translation>Rahmen:</translation>
    </message>
</context>
<context>
    <name>paintbar0</name>
    <message>
        <source>Undo (Ctrl+Z)</source>
        <translation>Rückgängig (Strg+Z)</translation>
    </message>
    <message>
        <source>Quit snipping (Esc)</source>
        <translation>Aufnahme beenden (Esc)</translation>
    </message>
    <message>
        <source>Share</source>
        <translation>Teilen</translation>
    </message>
    <message>
        <source>Pin to screen (Ctrl+T)</source>
        <translation>Auf dem Bildschirm anheften (Strg+T)</translation>
    </message>
    <message>
        <source>Save to file (Ctrl+S)</source>
        <translation>Als Datei speichern (Strg+S)</translation>
    </message>
    <message>
        <source>Copy to clipboard (Ctrl+C)</source>
        <translation>In die Zwischenablage kopieren (Strg+C)</translation>
    </message>
    <message>
        <source>Finish edit (Esc)</source>
        <translation>Bearbeitung beenden (Esc)</translation>
    </message>
</context>
<context>
    <name>paintbar1</name>
    <message>
        <source>Filled ellipse</source>
        <translation>Gefüllte Ellipse</translation>
    </message>
    <message>
        <source>Fill with stroke</source>
        <translation>Füllung mit Umrandung</translation>
    </message>
    <message>
        <source>Font family</source>
        <translation>Schriftart</translation>
    </message>
    <message>
        <source>Font scale</source>
        <translation>Schriftskalierung</translation>
    </message>
    <message>
        <source>Line start</source>
        <translation>Linienanfang</translation>
    </message>
    <message>
        <source>Pen style</source>
        <translation>Linienart</translation>
    </message>
    <message>
        <source>Line end</source>
        <translation>Linienende</translation>
    </message>
</context>
<context>
    <name>textinputdialog</name>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
<context>
    <name>tipsdialog</name>
    <message>
        <source>Tips:</source>
        <translation>Tipps:</translation>
    </message>
</context>
<context>
    <name>updatedialog</name>
    <message>
        <source>Your version:</source>
        <translation>Ihre Version:</translation>
    </message>
    <message>
        <source>Last check:</source>
        <translation>Letzte Suche:</translation>
    </message>
    <message>
        <source>Latest version:</source>
        <translation>Neueste Version:</translation>
    </message>
    <message>
        <source>Loading release notes...</source>
        <translation>Versionshinweise werden geladen...</translation>
    </message>
    <message>
        <source>Download and install updates</source>
        <translation>Aktualisierungen herunterladen und installieren</translation>
    </message>
</context>
<context>
    <name>zoominputdialog</name>
    <message>
        <source>Zoom Image</source>
        <translation>Bild zoomen</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>Zoom:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Größe:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Abbrechen</translation>
    </message>
</context>
</TS>
