<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="fr_FR" sourcelanguage="en">
<context>
    <name>AreaControls</name>
    <message>
        <source>Size of the area (click to change)</source>
        <translation>Taille de la zone (cliquez pour la modifier)</translation>
    </message>
    <message>
        <source>Unit of the size</source>
        <translation>Unité de la taille</translation>
    </message>
    <message>
        <source>Refresh screenshot</source>
        <translation>Actualiser la capture d’écran</translation>
    </message>
    <message>
        <source>Hold to see the live screen</source>
        <translation>Maintenez enfoncé pour voir l’écran en direct</translation>
    </message>
    <message>
        <source>Lock aspect ratio (on)</source>
        <translation>Verrouiller les proportions (activé)</translation>
    </message>
    <message>
        <source>Lock aspect ratio (off)</source>
        <translation>Verrouiller les proportions (désactivé)</translation>
    </message>
</context>
<context>
    <name>BarcodeButton</name>
    <message>
        <source>Click to copy the text</source>
        <translation>Cliquez pour copier le texte</translation>
    </message>
    <message>
        <source>Click to open the address</source>
        <translation>Cliquez pour ouvrir l’adresse</translation>
    </message>
    <message>
        <source>Ctrl+click to open the address</source>
        <translation>Ctrl+clic pour ouvrir l’adresse</translation>
    </message>
</context>
<context>
    <name>ColorBoard</name>
    <message>
        <source>Edit Color</source>
        <translation>Modifier la couleur</translation>
    </message>
</context>
<context>
    <name>ColorPicker</name>
    <message>
        <source>%1: next format</source>
        <translation>%1&#xa0;: format suivant</translation>
    </message>
    <message>
        <source>%1: RGB/HEX</source>
        <translation>%1&#xa0;: RGB/HEX</translation>
    </message>
    <message>
        <source>%1: copy the color</source>
        <translation>%1&#xa0;: copier la couleur</translation>
    </message>
</context>
<context>
    <name>CommandDialog</name>
    <message>
        <source>Commands explained</source>
        <translation>Explication des commandes</translation>
    </message>
    <message>
        <source>All commands</source>
        <translation>Toutes les commandes</translation>
    </message>
    <message>
        <source>Add an option</source>
        <translation>Ajouter une option</translation>
    </message>
    <message>
        <source>No name</source>
        <translation>Aucun nom</translation>
    </message>
    <message>
        <source>Give the command a name first.</source>
        <translation>Donnez d’abord un nom à la commande.</translation>
    </message>
    <message>
        <source>No command</source>
        <translation>Aucune commande</translation>
    </message>
    <message>
        <source>Enter a command, or choose one of the presets.</source>
        <translation>Saisissez une commande ou choisissez l’un des préréglages.</translation>
    </message>
    <message>
        <source>Remove command</source>
        <translation>Supprimer la commande</translation>
    </message>
    <message>
        <source>Remove &quot;%1&quot; and its key?</source>
        <translation>Supprimer «&#xa0;%1&#xa0;» et son raccourci&#xa0;?</translation>
    </message>
    <message>
        <source>Edit command: %1</source>
        <translation>Modifier la commande&#xa0;: %1</translation>
    </message>
</context>
<context>
    <name>CommandPresets</name>
    <message>
        <source>Tool</source>
        <translation>Outil</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copier</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>Épingler</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Enregistrement rapide</translation>
    </message>
    <message>
        <source>Rectangle</source>
        <translation>Rectangle</translation>
    </message>
    <message>
        <source>Ellipse</source>
        <translation>Ellipse</translation>
    </message>
    <message>
        <source>Line</source>
        <translation>Ligne</translation>
    </message>
    <message>
        <source>Arrow</source>
        <translation>Flèche</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Crayon</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Surligneur</translation>
    </message>
    <message>
        <source>Mosaic</source>
        <translation>Mosaïque</translation>
    </message>
    <message>
        <source>Blur</source>
        <translation>Flou</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texte</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Numéro</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Loupe</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Gomme</translation>
    </message>
    <message>
        <source>Do nothing</source>
        <translation>Ne rien faire</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1&#xa0;: %2</translation>
    </message>
    <message>
        <source>%1: %2/%3</source>
        <translation>%1&#xa0;: %2/%3</translation>
    </message>
</context>
<context>
    <name>Corvella</name>
    <message>
        <source>Invalid command</source>
        <translation>Commande non valide</translation>
    </message>
    <message>
        <source>The command can&apos;t be understood. See the help about commands.</source>
        <translation>La commande n’a pas été comprise. Consultez l’aide sur les commandes.</translation>
    </message>
    <message>
        <source>Its output names something that is neither a target nor an image file.</source>
        <translation>La sortie indiquée n’est ni une destination ni un fichier image.</translation>
    </message>
    <message>
        <source>The program is already running and its tray icon is hidden. The command &quot;corvella open-preferences&quot; brings it back.</source>
        <translation>Le programme est déjà en cours d’exécution et son icône de notification est masquée. La commande «&#xa0;corvella open-preferences&#xa0;» la fait réapparaître.</translation>
    </message>
    <message>
        <source>The program is already running. You find it in the system tray.</source>
        <translation>Le programme est déjà en cours d’exécution. Il se trouve dans la zone de notification.</translation>
    </message>
    <message>
        <source>Pinned images: %1</source>
        <translation>Images épinglées&#xa0;: %1</translation>
    </message>
    <message>
        <source>Pinned images: %1, %2 of them shown</source>
        <translation>Images épinglées&#xa0;: %1 (affichées&#xa0;: %2)</translation>
    </message>
    <message>
        <source>Group: %1</source>
        <translation>Groupe&#xa0;: %1</translation>
    </message>
    <message>
        <source>Corvella %1</source>
        <translation>Corvella %1</translation>
    </message>
    <message>
        <source>Snip: %1</source>
        <translation>Capturer&#xa0;: %1</translation>
    </message>
    <message>
        <source>Paste: %1</source>
        <translation>Coller&#xa0;: %1</translation>
    </message>
    <message>
        <source>Hotkeys are disabled</source>
        <translation>Les raccourcis sont désactivés</translation>
    </message>
    <message>
        <source>You have the latest version.</source>
        <translation>Vous avez la dernière version.</translation>
    </message>
    <message>
        <source>Version %1 is available.</source>
        <translation>La version %1 est disponible.</translation>
    </message>
    <message>
        <source>Press %1 or click the tray icon to take a screenshot.</source>
        <translation>Appuyez sur %1 ou cliquez sur l’icône de notification pour faire une capture d’écran.</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot, or let a key of your desktop run this command: corvella snip</source>
        <translation>Cliquez sur l’icône de notification pour faire une capture d’écran, ou associez dans votre environnement de bureau une touche à cette commande&#xa0;: corvella snip</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot.</source>
        <translation>Cliquez sur l’icône de notification pour faire une capture d’écran.</translation>
    </message>
    <message>
        <source>Corvella is running</source>
        <translation>Corvella est en cours d’exécution</translation>
    </message>
    <message>
        <source>Corvella has been updated to %1.</source>
        <translation>Corvella a été mis à jour vers la version %1.</translation>
    </message>
    <message>
        <source>Click here to see what is new.</source>
        <translation>Cliquez ici pour voir les nouveautés.</translation>
    </message>
    <message>
        <source>Hotkey:</source>
        <translation>Raccourci&#xa0;:</translation>
    </message>
    <message>
        <source>Some hotkeys couldn&apos;t be registered</source>
        <translation>Certains raccourcis n’ont pas pu être enregistrés</translation>
    </message>
    <message>
        <source>%1 already exists.
Do you want to replace it?</source>
        <translation>%1 existe déjà.
Voulez-vous le remplacer&#xa0;?</translation>
    </message>
    <message>
        <source>Save Image</source>
        <translation>Enregistrer l’image</translation>
    </message>
    <message>
        <source>Don&apos;t ask again</source>
        <translation>Ne plus demander</translation>
    </message>
    <message>
        <source>Image not printed</source>
        <translation>Image non imprimée</translation>
    </message>
    <message>
        <source>The printer didn&apos;t take the image.</source>
        <translation>L’imprimante n’a pas accepté l’image.</translation>
    </message>
    <message>
        <source>Saved to:</source>
        <translation>Enregistrée sous&#xa0;:</translation>
    </message>
    <message>
        <source>Image saved</source>
        <translation>Image enregistrée</translation>
    </message>
    <message>
        <source>Can&apos;t write the file:</source>
        <translation>Impossible d’écrire le fichier&#xa0;:</translation>
    </message>
    <message>
        <source>Images not saved yet</source>
        <translation>Images pas encore enregistrées</translation>
    </message>
    <message>
        <source>This folder doesn&apos;t answer:</source>
        <translation>Ce dossier ne répond pas&#xa0;:</translation>
    </message>
    <message>
        <source>Image not saved</source>
        <translation>Image non enregistrée</translation>
    </message>
    <message>
        <source>No image in this file</source>
        <translation>Aucune image dans ce fichier</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>Groupe d’images inchangé</translation>
    </message>
    <message>
        <source>There is no group &quot;%1&quot;.</source>
        <translation>Il n’y a pas de groupe «&#xa0;%1&#xa0;».</translation>
    </message>
    <message>
        <source>File not found</source>
        <translation>Fichier introuvable</translation>
    </message>
    <message>
        <source>Command not started</source>
        <translation>Commande non lancée</translation>
    </message>
    <message>
        <source>There is no program &quot;%1&quot;.</source>
        <translation>Il n’y a pas de programme «&#xa0;%1&#xa0;».</translation>
    </message>
    <message>
        <source>Another Corvella is using those in %1. What you pin now comes back later as a group of its own.</source>
        <translation>Un autre Corvella utilise celles de %1. Ce que vous épinglez maintenant reviendra plus tard dans un groupe à part.</translation>
    </message>
    <message>
        <source>The folder %1 is missing. Its images come back with it at a later start, and what you pin now as a group of its own.</source>
        <translation>Le dossier %1 est introuvable. Ses images reviendront avec lui lors d’un prochain démarrage, et ce que vous épinglez maintenant dans un groupe à part.</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available</source>
        <translation>Images épinglées non disponibles</translation>
    </message>
    <message>
        <source>Image groups not restored</source>
        <translation>Groupes d’images non restaurés</translation>
    </message>
    <message>
        <source>The names of the image groups couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>Les noms des groupes d’images n’ont pas pu être lus. Ce qu’il en reste est conservé dans %1.</translation>
    </message>
    <message>
        <source>The program is already running.</source>
        <translation>Le programme est déjà en cours d’exécution.</translation>
    </message>
    <message>
        <source>Let a key of your desktop run this command to take a screenshot: corvella snip</source>
        <translation>Pour faire une capture d’écran, associez dans votre environnement de bureau une touche à cette commande&#xa0;: corvella snip</translation>
    </message>
    <message>
        <source>Press %1 to take a screenshot.</source>
        <translation>Appuyez sur %1 pour faire une capture d’écran.</translation>
    </message>
    <message>
        <source>This command opens the menu: corvella show-tray-menu</source>
        <translation>Cette commande ouvre le menu&#xa0;: corvella show-tray-menu</translation>
    </message>
    <message>
        <source>Not finished</source>
        <translation>Non terminé</translation>
    </message>
    <message>
        <source>The program ends before this is done:</source>
        <translation>Le programme se termine avant d’avoir achevé ceci :</translation>
    </message>
    <message>
        <source>No image groups</source>
        <translation>Aucun groupe d’images</translation>
    </message>
    <message>
        <source>They need &quot;Auto backup&quot; in the preferences.</source>
        <translation>Ils nécessitent « Sauvegarde automatique » dans les préférences.</translation>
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
        <translation>Ajouter aux préréglages</translation>
    </message>
    <message>
        <source>Edit presets...</source>
        <translation>Modifier les préréglages...</translation>
    </message>
</context>
<context>
    <name>DesktopNotices</name>
    <message>
        <source>Click here</source>
        <translation>Cliquez ici</translation>
    </message>
</context>
<context>
    <name>GlobalShortcutContainer</name>
    <message>
        <source>Snip</source>
        <translation>Capturer</translation>
    </message>
    <message>
        <source>Snip the whole desktop</source>
        <translation>Capturer tout le bureau</translation>
    </message>
    <message>
        <source>Snip the last area</source>
        <translation>Capturer la dernière zone</translation>
    </message>
    <message>
        <source>Snip the active window</source>
        <translation>Capturer la fenêtre active</translation>
    </message>
    <message>
        <source>Snip the active screen</source>
        <translation>Capturer l’écran actif</translation>
    </message>
    <message>
        <source>Custom snip</source>
        <translation>Capture personnalisée</translation>
    </message>
    <message>
        <source>Snip in 3 seconds</source>
        <translation>Capturer dans 3 secondes</translation>
    </message>
    <message>
        <source>Snip and copy</source>
        <translation>Capturer et copier</translation>
    </message>
    <message>
        <source>Snip and save</source>
        <translation>Capturer et enregistrer</translation>
    </message>
    <message>
        <source>Snip and recognize text</source>
        <translation>Capturer et reconnaître le texte</translation>
    </message>
    <message>
        <source>Pick a color</source>
        <translation>Prélever une couleur</translation>
    </message>
    <message>
        <source>Scan barcodes</source>
        <translation>Scanner les codes-barres</translation>
    </message>
    <message>
        <source>Whiteboard</source>
        <translation>Tableau blanc</translation>
    </message>
    <message>
        <source>Transparent whiteboard</source>
        <translation>Tableau blanc transparent</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Coller</translation>
    </message>
    <message>
        <source>Convert the clipboard to an image</source>
        <translation>Convertir le presse-papiers en image</translation>
    </message>
    <message>
        <source>Convert the clipboard to plain text</source>
        <translation>Convertir le presse-papiers en texte brut</translation>
    </message>
    <message>
        <source>Hide/show all images</source>
        <translation>Masquer/afficher toutes les images</translation>
    </message>
    <message>
        <source>Toggle mouse click-through</source>
        <translation>Activer/désactiver les clics traversants</translation>
    </message>
    <message>
        <source>Cancel mouse click-through</source>
        <translation>Désactiver les clics traversants</translation>
    </message>
    <message>
        <source>Switch to another image group</source>
        <translation>Passer à un autre groupe d’images</translation>
    </message>
    <message>
        <source>Switch to the next image group</source>
        <translation>Passer au groupe d’images suivant</translation>
    </message>
    <message>
        <source>Create an image group</source>
        <translation>Créer un groupe d’images</translation>
    </message>
    <message>
        <source>Image group manager</source>
        <translation>Gestionnaire de groupes d’images</translation>
    </message>
    <message>
        <source>Disable/enable hotkeys</source>
        <translation>Désactiver/activer les raccourcis</translation>
    </message>
    <message>
        <source>Disable/enable hot corners</source>
        <translation>Désactiver/activer les coins actifs</translation>
    </message>
    <message>
        <source>Preferences</source>
        <translation>Préférences</translation>
    </message>
    <message>
        <source>Show the tray menu</source>
        <translation>Afficher le menu de l’icône de notification</translation>
    </message>
    <message>
        <source>Lets mouse clicks pass through the image under the pointer, or takes them again when none is there.</source>
        <translation>Laisse les clics traverser l’image sous le pointeur. S’il n’y en a pas, les images reçoivent à nouveau les clics.</translation>
    </message>
    <message>
        <source>Quick save and copy</source>
        <translation>Enregistrement rapide et copie</translation>
    </message>
</context>
<context>
    <name>GroupManagerDialog</name>
    <message>
        <source>Remove image groups</source>
        <translation>Supprimer les groupes d’images</translation>
    </message>
    <message>
        <source>Do you want to remove the selected groups with all their images (%1)?</source>
        <translation>Voulez-vous supprimer les groupes sélectionnés et toutes leurs images (%1)&#xa0;?</translation>
    </message>
</context>
<context>
    <name>HelpDialog</name>
    <message>
        <source>Help</source>
        <translation>Aide</translation>
    </message>
    <message>
        <source>Pages:</source>
        <translation>Pages&#xa0;:</translation>
    </message>
    <message>
        <source>Getting Started</source>
        <translation>Premiers pas</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>Raccourcis clavier</translation>
    </message>
    <message>
        <source>Command Line Options</source>
        <translation>Options de la ligne de commande</translation>
    </message>
    <message>
        <source>Advanced Configs</source>
        <translation>Configuration avancée</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>FAQ</translation>
    </message>
    <message>
        <source>Troubleshooting</source>
        <translation>Dépannage</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>Journal des modifications</translation>
    </message>
    <message>
        <source>Visit online</source>
        <translation>Voir en ligne</translation>
    </message>
</context>
<context>
    <name>HotkeyRow</name>
    <message>
        <source>Edit command</source>
        <translation>Modifier la commande</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1&#xa0;:</translation>
    </message>
</context>
<context>
    <name>ImageGroups</name>
    <message>
        <source>Untitled group</source>
        <translation>Groupe sans titre</translation>
    </message>
    <message>
        <source>The group title should not be empty.</source>
        <translation>Le titre du groupe ne doit pas être vide.</translation>
    </message>
    <message>
        <source>Rename group</source>
        <translation>Renommer le groupe</translation>
    </message>
    <message>
        <source>New title of the group &quot;%1&quot;:</source>
        <translation>Nouveau titre du groupe «&#xa0;%1&#xa0;»&#xa0;:</translation>
    </message>
    <message>
        <source>Remove image group</source>
        <translation>Supprimer le groupe d’images</translation>
    </message>
    <message>
        <source>Do you want to remove the group &quot;%1&quot; with all its images?</source>
        <translation>Voulez-vous supprimer le groupe «&#xa0;%1&#xa0;» et toutes ses images&#xa0;?</translation>
    </message>
    <message>
        <source>Images not moved</source>
        <translation>Images non déplacées</translation>
    </message>
    <message>
        <source>They couldn&apos;t be saved in the other group and stay where they are.</source>
        <translation>Elles n’ont pas pu être enregistrées dans l’autre groupe et restent où elles sont.</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>Groupe d’images inchangé</translation>
    </message>
    <message>
        <source>The images of this group can&apos;t be saved at the moment. They stay on the screen.</source>
        <translation>Les images de ce groupe ne peuvent pas être enregistrées pour le moment. Elles restent à l’écran.</translation>
    </message>
    <message>
        <source>Pinned images not restored</source>
        <translation>Images épinglées non restaurées</translation>
    </message>
    <message>
        <source>Some pinned images couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>Certaines images épinglées n’ont pas pu être lues. Ce qu’il en reste est conservé dans %1.</translation>
    </message>
    <message>
        <source>Image group not created</source>
        <translation>Groupe d’images non créé</translation>
    </message>
    <message>
        <source>Its folder couldn&apos;t be written to %1.</source>
        <translation>Son dossier n’a pas pu être créé dans %1.</translation>
    </message>
    <message>
        <source>Image group not removed</source>
        <translation>Groupe d’images non supprimé</translation>
    </message>
    <message>
        <source>The disk with its images doesn&apos;t answer.</source>
        <translation>Le disque qui contient ses images ne répond pas.</translation>
    </message>
</context>
<context>
    <name>KeybindingModel</name>
    <message>
        <source>Left drag</source>
        <translation>Glisser avec le bouton gauche</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>Molette de la souris</translation>
    </message>
    <message>
        <source>Choose an area</source>
        <translation>Choisir une zone</translation>
    </message>
    <message>
        <source>Choose it from its center</source>
        <translation>La tracer à partir du centre</translation>
    </message>
    <message>
        <source>Choose a square</source>
        <translation>Tracer un carré</translation>
    </message>
    <message>
        <source>Detect windows or their elements</source>
        <translation>Détecter les fenêtres ou leurs éléments</translation>
    </message>
    <message>
        <source>Move the pointer by one pixel</source>
        <translation>Déplacer le pointeur d’un pixel</translation>
    </message>
    <message>
        <source>Choose the screen, then all screens</source>
        <translation>Choisir l’écran, puis tous les écrans</translation>
    </message>
    <message>
        <source>Choose the area of the last snip</source>
        <translation>Choisir la zone de la dernière capture</translation>
    </message>
    <message>
        <source>With Shift: back to a newer one</source>
        <translation>Avec Maj&#xa0;: revenir à une zone plus récente</translation>
    </message>
    <message>
        <source>Show an older or newer snip</source>
        <translation>Afficher une capture plus ancienne ou plus récente</translation>
    </message>
    <message>
        <source>Show the color in another format</source>
        <translation>Afficher la couleur dans un autre format</translation>
    </message>
    <message>
        <source>Copy the color under the pointer</source>
        <translation>Copier la couleur sous le pointeur</translation>
    </message>
    <message>
        <source>Show or hide guide lines</source>
        <translation>Afficher ou masquer les lignes de repère</translation>
    </message>
    <message>
        <source>Quit snipping</source>
        <translation>Quitter la capture</translation>
    </message>
    <message>
        <source>Change the area</source>
        <translation>Modifier la zone</translation>
    </message>
    <message>
        <source>Move it by one pixel</source>
        <translation>La déplacer d’un pixel</translation>
    </message>
    <message>
        <source>Enlarge it by one pixel</source>
        <translation>L’agrandir d’un pixel</translation>
    </message>
    <message>
        <source>Shrink it by one pixel</source>
        <translation>La réduire d’un pixel</translation>
    </message>
    <message>
        <source>Round its corners</source>
        <translation>Arrondir ses coins</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>Annoter</translation>
    </message>
    <message>
        <source>Show or hide the toolbar</source>
        <translation>Afficher ou masquer la barre d’outils</translation>
    </message>
    <message>
        <source>Choose a tool</source>
        <translation>Choisir un outil</translation>
    </message>
    <message>
        <source>Draw thinner or thicker lines</source>
        <translation>Tracer des lignes plus fines ou plus épaisses</translation>
    </message>
    <message>
        <source>Delete what is selected</source>
        <translation>Supprimer la sélection</translation>
    </message>
    <message>
        <source>Undo</source>
        <translation>Annuler</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>Sortie</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copier</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Enregistrer</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Enregistrement rapide</translation>
    </message>
    <message>
        <source>Pin to the screen</source>
        <translation>Épingler à l’écran</translation>
    </message>
    <message>
        <source>Copy the text in the image</source>
        <translation>Copier le texte de l’image</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>Imprimer</translation>
    </message>
    <message>
        <source>Pinned images</source>
        <translation>Images épinglées</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>Zoom</translation>
    </message>
    <message>
        <source>Change the opacity</source>
        <translation>Modifier l’opacité</translation>
    </message>
    <message>
        <source>Rotate to the left</source>
        <translation>Faire pivoter vers la gauche</translation>
    </message>
    <message>
        <source>Rotate to the right</source>
        <translation>Faire pivoter vers la droite</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>Retourner horizontalement</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>Retourner verticalement</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>Niveaux de gris</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>Couleurs inversées</translation>
    </message>
    <message>
        <source>Select all images</source>
        <translation>Sélectionner toutes les images</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Fermer</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>Retirer définitivement</translation>
    </message>
    <message>
        <source>Move the area by one pixel</source>
        <translation>Déplacer la zone d’un pixel</translation>
    </message>
    <message>
        <source>Change the pen width</source>
        <translation>Modifier l’épaisseur du trait</translation>
    </message>
    <message>
        <source>Choose a smaller or larger element</source>
        <translation>Choisir un élément plus petit ou plus grand</translation>
    </message>
    <message>
        <source>Grow or shrink the area</source>
        <translation>Agrandir ou réduire la zone</translation>
    </message>
    <message>
        <source>Frame the element under the pointer</source>
        <translation>Encadrer l’élément sous le pointeur</translation>
    </message>
    <message>
        <source>Select the whole screen</source>
        <translation>Sélectionner tout l’écran</translation>
    </message>
    <message>
        <source>Earlier or later area</source>
        <translation>Zone précédente ou suivante</translation>
    </message>
    <message>
        <source>Show or hide the captured mouse pointer</source>
        <translation>Afficher ou masquer le pointeur capturé</translation>
    </message>
    <message>
        <source>Take the screenshot again</source>
        <translation>Refaire la capture d’écran</translation>
    </message>
</context>
<context>
    <name>LicenseDialog</name>
    <message>
        <source>Open source licenses</source>
        <translation>Licences open source</translation>
    </message>
    <message>
        <source>Open source software used in Corvella:</source>
        <translation>Logiciels open source utilisés dans Corvella&#xa0;:</translation>
    </message>
    <message>
        <source>About Qt</source>
        <translation>À propos de Qt</translation>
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
        <translation>La touche exécute déjà une commande plus haut.</translation>
    </message>
</context>
<context>
    <name>MouseActionEdit</name>
    <message>
        <source>None</source>
        <translation>Aucune</translation>
    </message>
    <message>
        <source>Left click</source>
        <translation>Clic gauche</translation>
    </message>
    <message>
        <source>Double click</source>
        <translation>Double-clic</translation>
    </message>
    <message>
        <source>Middle click</source>
        <translation>Clic central</translation>
    </message>
    <message>
        <source>Right click</source>
        <translation>Clic droit</translation>
    </message>
</context>
<context>
    <name>NamingRulesDialog</name>
    <message>
        <source>the title of the window</source>
        <translation>le titre de la fenêtre</translation>
    </message>
    <message>
        <source>its first 20 characters</source>
        <translation>ses 20 premiers caractères</translation>
    </message>
    <message>
        <source>an environment variable, such as your login name</source>
        <translation>une variable d’environnement, par exemple votre nom d’utilisateur</translation>
    </message>
    <message>
        <source>a dollar sign</source>
        <translation>un signe dollar</translation>
    </message>
    <message>
        <source>a percent sign</source>
        <translation>un signe pour cent</translation>
    </message>
    <message>
        <source>day: 1 to 31</source>
        <translation>jour&#xa0;: 1 à 31</translation>
    </message>
    <message>
        <source>day: 01 to 31</source>
        <translation>jour&#xa0;: 01 à 31</translation>
    </message>
    <message>
        <source>day of the week: Mon to Sun</source>
        <translation>jour de la semaine en anglais&#xa0;: Mon à Sun</translation>
    </message>
    <message>
        <source>day of the week: Monday to Sunday</source>
        <translation>jour de la semaine en anglais&#xa0;: Monday à Sunday</translation>
    </message>
    <message>
        <source>month: 1 to 12</source>
        <translation>mois&#xa0;: 1 à 12</translation>
    </message>
    <message>
        <source>month: 01 to 12</source>
        <translation>mois&#xa0;: 01 à 12</translation>
    </message>
    <message>
        <source>month: Jan to Dec</source>
        <translation>mois en anglais&#xa0;: Jan à Dec</translation>
    </message>
    <message>
        <source>month: January to December</source>
        <translation>mois en anglais&#xa0;: January à December</translation>
    </message>
    <message>
        <source>year: 00 to 99</source>
        <translation>année&#xa0;: 00 à 99</translation>
    </message>
    <message>
        <source>year with four digits</source>
        <translation>année à quatre chiffres</translation>
    </message>
    <message>
        <source>hour: 0 to 23</source>
        <translation>heure&#xa0;: 0 à 23</translation>
    </message>
    <message>
        <source>hour: 00 to 23</source>
        <translation>heure&#xa0;: 00 à 23</translation>
    </message>
    <message>
        <source>minute: 0 to 59</source>
        <translation>minute&#xa0;: 0 à 59</translation>
    </message>
    <message>
        <source>minute: 00 to 59</source>
        <translation>minute&#xa0;: 00 à 59</translation>
    </message>
    <message>
        <source>second: 0 to 59</source>
        <translation>seconde&#xa0;: 0 à 59</translation>
    </message>
    <message>
        <source>second: 00 to 59</source>
        <translation>seconde&#xa0;: 00 à 59</translation>
    </message>
    <message>
        <source>thousandth of a second: 0 to 999</source>
        <translation>millième de seconde&#xa0;: 0 à 999</translation>
    </message>
    <message>
        <source>thousandth of a second: 000 to 999</source>
        <translation>millième de seconde&#xa0;: 000 à 999</translation>
    </message>
    <message>
        <source>time zone</source>
        <translation>fuseau horaire</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>Règles de nommage</translation>
    </message>
    <message>
        <source>The end of a name says which type of file it is: %1</source>
        <translation>La fin du nom détermine le type de fichier&#xa0;: %1</translation>
    </message>
    <message>
        <source>Examples:</source>
        <translation>Exemples&#xa0;:</translation>
    </message>
    <message>
        <source>Between two %1 stands what is different for each picture:</source>
        <translation>Entre deux %1 se trouve ce qui change d’une image à l’autre&#xa0;:</translation>
    </message>
    <message>
        <source>These signs themselves are written twice:</source>
        <translation>Ces signes eux-mêmes s’écrivent en double&#xa0;:</translation>
    </message>
    <message>
        <source>Between two %1 stand the parts of the date and the time:</source>
        <translation>Entre deux %1 se trouvent les éléments de la date et de l’heure&#xa0;:</translation>
    </message>
</context>
<context>
    <name>OcrWorker</name>
    <message>
        <source>The text recognition broke off.</source>
        <translation>La reconnaissance de texte s’est interrompue.</translation>
    </message>
    <message>
        <source>Text not recognized</source>
        <translation>Texte non reconnu</translation>
    </message>
    <message>
        <source>No text was found in the image.</source>
        <translation>Aucun texte n’a été trouvé dans l’image.</translation>
    </message>
</context>
<context>
    <name>OptionsDialog</name>
    <message>
        <source>Preferences</source>
        <translation>Préférences</translation>
    </message>
    <message>
        <source>Mouse drag:</source>
        <translation>Glisser avec la souris&#xa0;:</translation>
    </message>
    <message>
        <source>* Get the keys from %1</source>
        <translation>* Obtenez les clés sur %1</translation>
    </message>
    <message>
        <source>$yyyy-MM-dd$ stands for the date and %title% for the title of the window.</source>
        <translation>$yyyy-MM-dd$ représente la date et %title% le titre de la fenêtre.</translation>
    </message>
    <message>
        <source>Quick save writes the image here without asking.</source>
        <translation>L’enregistrement rapide écrit l’image ici sans rien demander.</translation>
    </message>
    <message>
        <source>Copies the text or the path that the image was made from.</source>
        <translation>Copie le texte ou le chemin à partir duquel l’image a été créée.</translation>
    </message>
    <message>
        <source>Copy 3C76F4 in place of #3C76F4.</source>
        <translation>Copier 3C76F4 au lieu de #3C76F4.</translation>
    </message>
    <message>
        <source>Never show lines from the edges of the area to those of the screen.</source>
        <translation>Ne jamais afficher de lignes entre les bords de la zone et ceux de l’écran.</translation>
    </message>
    <message>
        <source>Show which keys can be pressed.</source>
        <translation>Afficher les touches utilisables.</translation>
    </message>
    <message>
        <source>After the oldest area comes the latest again.</source>
        <translation>Après la zone la plus ancienne vient à nouveau la plus récente.</translation>
    </message>
    <message>
        <source>Also record what was neither saved nor copied.</source>
        <translation>Conserver aussi ce qui n’a été ni enregistré ni copié.</translation>
    </message>
    <message>
        <source>The mouse wheel changes neither the selected window nor the width of pens.</source>
        <translation>La molette ne change ni la fenêtre sélectionnée ni l’épaisseur du trait.</translation>
    </message>
    <message>
        <source>Dictionaries press Ctrl + C to read the selected text.</source>
        <translation>Les dictionnaires appuient sur Ctrl + C pour lire le texte sélectionné.</translation>
    </message>
    <message>
        <source>Image windows stay when you switch to another desktop.</source>
        <translation>Les fenêtres d’image restent visibles quand vous changez de bureau.</translation>
    </message>
    <message>
        <source>The longer side of an image window, in pixels.</source>
        <translation>Le plus grand côté d’une fenêtre d’image, en pixels.</translation>
    </message>
    <message>
        <source>How long the pointer must stay in the corner.</source>
        <translation>Durée pendant laquelle le pointeur doit rester dans le coin.</translation>
    </message>
    <message>
        <source>How often the position of the pointer is checked.</source>
        <translation>Fréquence à laquelle la position du pointeur est vérifiée.</translation>
    </message>
    <message>
        <source>Hours between two checks.</source>
        <translation>Heures entre deux vérifications.</translation>
    </message>
    <message>
        <source>Range: %1</source>
        <translation>Plage&#xa0;: %1</translation>
    </message>
    <message>
        <source>Copyright © %1 %2</source>
        <translation>Copyright © %1 %2</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Aide</translation>
    </message>
    <message>
        <source>Website</source>
        <translation>Site web</translation>
    </message>
    <message>
        <source>Problems and ideas</source>
        <translation>Problèmes et idées</translation>
    </message>
    <message>
        <source>More</source>
        <translation>Plus</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>Journal des modifications</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>FAQ</translation>
    </message>
    <message>
        <source>Contact</source>
        <translation>Contact</translation>
    </message>
    <message>
        <source>Translators</source>
        <translation>Traducteurs</translation>
    </message>
    <message>
        <source>Made with</source>
        <translation>Réalisé avec</translation>
    </message>
    <message>
        <source>None</source>
        <translation>Aucune</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>Molette</translation>
    </message>
    <message>
        <source>Right button drag</source>
        <translation>Glisser avec le bouton droit</translation>
    </message>
    <message>
        <source>Note: you are going to switch to another configuration file. The settings in it be applied and all your current settings will be overridden.

Besides, you should not delete the default configuration file after this operation, because it records where to find your new configuration file.

Are you sure you want to switch to another configuration file?</source>
        <translation>Remarque&#xa0;: vous allez passer à un autre fichier de configuration. Ses paramètres seront appliqués et remplaceront tous vos paramètres actuels.

De plus, ne supprimez pas ensuite le fichier de configuration par défaut, car il indique où se trouve votre nouveau fichier de configuration.

Voulez-vous vraiment passer à un autre fichier de configuration&#xa0;?</translation>
    </message>
    <message>
        <source>Another configuration file</source>
        <translation>Autre fichier de configuration</translation>
    </message>
    <message>
        <source>This isn&apos;t a configuration file. It was left as it is.</source>
        <translation>Ce n’est pas un fichier de configuration. Il n’a pas été modifié.</translation>
    </message>
    <message>
        <source>The new place couldn&apos;t be noted in %1. The next start will use the former file again.</source>
        <translation>Le nouvel emplacement n’a pas pu être noté dans %1. L’ancien fichier sera de nouveau utilisé au prochain démarrage.</translation>
    </message>
    <message>
        <source>Off</source>
        <translation>Désactivé</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>Épingler</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copier</translation>
    </message>
    <message>
        <source>Copy and pin</source>
        <translation>Copier et épingler</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>Annoter</translation>
    </message>
    <message>
        <source>The toolbar for snipping</source>
        <translation>La barre d’outils de capture</translation>
    </message>
    <message>
        <source>The toolbars of all images</source>
        <translation>Les barres d’outils de toutes les images</translation>
    </message>
    <message>
        <source>The palette is on the clipboard.</source>
        <translation>La palette est dans le presse-papiers.</translation>
    </message>
    <message>
        <source>There is no palette on the clipboard.</source>
        <translation>Il n’y a pas de palette dans le presse-papiers.</translation>
    </message>
    <message>
        <source>The palette is imported.</source>
        <translation>La palette a été importée.</translation>
    </message>
    <message>
        <source>Automatic</source>
        <translation>Automatique</translation>
    </message>
    <message>
        <source>Chinese and English</source>
        <translation>Chinois et anglais</translation>
    </message>
    <message>
        <source>Chinese</source>
        <translation>Chinois</translation>
    </message>
    <message>
        <source>Chinese, rare characters</source>
        <translation>Chinois, caractères rares</translation>
    </message>
    <message>
        <source>Chinese, simplified</source>
        <translation>Chinois simplifié</translation>
    </message>
    <message>
        <source>Chinese, traditional</source>
        <translation>Chinois traditionnel</translation>
    </message>
    <message>
        <source>English</source>
        <translation>Anglais</translation>
    </message>
    <message>
        <source>Arabic</source>
        <translation>Arabe</translation>
    </message>
    <message>
        <source>Bulgarian</source>
        <translation>Bulgare</translation>
    </message>
    <message>
        <source>Czech</source>
        <translation>Tchèque</translation>
    </message>
    <message>
        <source>Danish</source>
        <translation>Danois</translation>
    </message>
    <message>
        <source>Dutch</source>
        <translation>Néerlandais</translation>
    </message>
    <message>
        <source>Finnish</source>
        <translation>Finnois</translation>
    </message>
    <message>
        <source>French</source>
        <translation>Français</translation>
    </message>
    <message>
        <source>German</source>
        <translation>Allemand</translation>
    </message>
    <message>
        <source>Greek</source>
        <translation>Grec</translation>
    </message>
    <message>
        <source>Hindi</source>
        <translation>Hindi</translation>
    </message>
    <message>
        <source>Croatian</source>
        <translation>Croate</translation>
    </message>
    <message>
        <source>Hungarian</source>
        <translation>Hongrois</translation>
    </message>
    <message>
        <source>Indonesian</source>
        <translation>Indonésien</translation>
    </message>
    <message>
        <source>Italian</source>
        <translation>Italien</translation>
    </message>
    <message>
        <source>Japanese</source>
        <translation>Japonais</translation>
    </message>
    <message>
        <source>Korean</source>
        <translation>Coréen</translation>
    </message>
    <message>
        <source>Malay</source>
        <translation>Malais</translation>
    </message>
    <message>
        <source>Norwegian</source>
        <translation>Norvégien</translation>
    </message>
    <message>
        <source>Polish</source>
        <translation>Polonais</translation>
    </message>
    <message>
        <source>Portuguese</source>
        <translation>Portugais</translation>
    </message>
    <message>
        <source>Romanian</source>
        <translation>Roumain</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>Russe</translation>
    </message>
    <message>
        <source>Slovenian</source>
        <translation>Slovène</translation>
    </message>
    <message>
        <source>Spanish</source>
        <translation>Espagnol</translation>
    </message>
    <message>
        <source>Swedish</source>
        <translation>Suédois</translation>
    </message>
    <message>
        <source>Thai</source>
        <translation>Thaï</translation>
    </message>
    <message>
        <source>Turkish</source>
        <translation>Turc</translation>
    </message>
    <message>
        <source>Ukrainian</source>
        <translation>Ukrainien</translation>
    </message>
    <message>
        <source>Vietnamese</source>
        <translation>Vietnamien</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>Transparent</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>Transparent, mais reçoit les clics</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>Damier foncé</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>Damier clair</translation>
    </message>
    <message>
        <source>Custom color</source>
        <translation>Couleur personnalisée</translation>
    </message>
    <message>
        <source>Close the image</source>
        <translation>Fermer l’image</translation>
    </message>
    <message>
        <source>Destroy the image</source>
        <translation>Retirer définitivement l’image</translation>
    </message>
    <message>
        <source>Choose the background color</source>
        <translation>Choisir la couleur d’arrière-plan</translation>
    </message>
    <message>
        <source>Corvella pins texts as images.</source>
        <translation>Corvella épingle des textes en images.</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>Rectangle/Ellipse</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>Ligne/Flèche</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Crayon</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Surligneur</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>Mosaïque/Flou</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texte</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Numéro</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Loupe</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Gomme</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>Copier dans le presse-papiers</translation>
    </message>
    <message>
        <source>Pin to screen</source>
        <translation>Épingler à l’écran</translation>
    </message>
    <message>
        <source>Save to file</source>
        <translation>Enregistrer dans un fichier</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Enregistrement rapide</translation>
    </message>
    <message>
        <source>No proxy</source>
        <translation>Aucun proxy</translation>
    </message>
    <message>
        <source>System proxy</source>
        <translation>Proxy du système</translation>
    </message>
    <message>
        <source>Checking for updates...</source>
        <translation>Recherche de mises à jour...</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Rechercher des mises à jour</translation>
    </message>
    <message>
        <source>Trace</source>
        <translation>Trace</translation>
    </message>
    <message>
        <source>Debug</source>
        <translation>Débogage</translation>
    </message>
    <message>
        <source>Info</source>
        <translation>Informations</translation>
    </message>
    <message>
        <source>Warnings</source>
        <translation>Avertissements</translation>
    </message>
    <message>
        <source>Errors</source>
        <translation>Erreurs</translation>
    </message>
    <message>
        <source>Critical errors</source>
        <translation>Erreurs critiques</translation>
    </message>
    <message>
        <source>There is no log file.</source>
        <translation>Il n’y a pas de fichier journal.</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1&#xa0;:</translation>
    </message>
    <message>
        <source>Standard</source>
        <translation>Standard</translation>
    </message>
    <message>
        <source>Standard with positions</source>
        <translation>Standard avec positions</translation>
    </message>
    <message>
        <source>High accuracy</source>
        <translation>Haute précision</translation>
    </message>
    <message>
        <source>High accuracy with positions</source>
        <translation>Haute précision avec positions</translation>
    </message>
    <message>
        <source>None</source>
        <comment>color values</comment>
        <translation>Aucune</translation>
    </message>
</context>
<context>
    <name>PaintBar</name>
    <message>
        <source>Custom Color</source>
        <translation>Couleur personnalisée</translation>
    </message>
    <message>
        <source>Drag to draw a line, or click from point to point to draw a polyline.
Press Tab to switch between lines and arrows.</source>
        <translation>Glissez pour tracer une ligne, ou cliquez de point en point pour tracer une polyligne.
Appuyez sur Tab pour basculer entre lignes et flèches.</translation>
    </message>
    <message>
        <source>Click to switch the effect. Turn the wheel to change its strength.</source>
        <translation>Cliquez pour changer d’effet. Tournez la molette pour modifier son intensité.</translation>
    </message>
    <message>
        <source>Redo</source>
        <translation>Rétablir</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>Rectangle/Ellipse</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>Ligne/Flèche</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Crayon</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Surligneur</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>Mosaïque/Flou</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texte</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Numéro</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Loupe</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Gomme</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>Reconnaître le texte</translation>
    </message>
    <message>
        <source>Bold</source>
        <translation>Gras</translation>
    </message>
    <message>
        <source>Italic</source>
        <translation>Italique</translation>
    </message>
    <message>
        <source>Outline</source>
        <translation>Contour</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Arrière-plan</translation>
    </message>
    <message>
        <source>Magnify without annotations</source>
        <translation>Agrandir sans les annotations</translation>
    </message>
    <message>
        <source>Switch between line and arrow</source>
        <translation>Basculer entre ligne et flèche</translation>
    </message>
    <message>
        <source>Radius:</source>
        <translation>Rayon&#xa0;:</translation>
    </message>
    <message>
        <source>Opacity:</source>
        <translation>Opacité&#xa0;:</translation>
    </message>
    <message>
        <source>Width:</source>
        <translation>Épaisseur&#xa0;:</translation>
    </message>
    <message>
        <source>Outline Color</source>
        <translation>Couleur du contour</translation>
    </message>
    <message>
        <source>Background Color</source>
        <translation>Couleur d’arrière-plan</translation>
    </message>
    <message>
        <source>Fill</source>
        <translation>Remplissage</translation>
    </message>
    <message>
        <source>Filled rectangle</source>
        <translation>Rectangle plein</translation>
    </message>
    <message>
        <source>Click to switch between mosaic and blur, turn the wheel to change the strength</source>
        <translation>Cliquez pour basculer entre mosaïque et flou, tournez la molette pour modifier l’intensité</translation>
    </message>
    <message>
        <source>Click to switch between smooth and sharp pixels, turn the wheel to change the zoom</source>
        <translation>Cliquez pour basculer entre pixels lissés et nets, tournez la molette pour modifier le zoom</translation>
    </message>
    <message>
        <source>Turn the wheel over a pen to change its width.</source>
        <translation>Tournez la molette au-dessus d’un trait pour modifier son épaisseur.</translation>
    </message>
    <message>
        <source>Shadow Color</source>
        <translation>Couleur de l’ombre</translation>
    </message>
    <message>
        <source>Border Color</source>
        <translation>Couleur de la bordure</translation>
    </message>
</context>
<context>
    <name>PaintView</name>
    <message>
        <source>Image not pinned</source>
        <translation>Image non épinglée</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available yet.</source>
        <translation>Les images épinglées ne sont pas encore disponibles.</translation>
    </message>
</context>
<context>
    <name>Paster</name>
    <message>
        <source>Background color</source>
        <translation>Couleur d’arrière-plan</translation>
    </message>
    <message>
        <source>Destroy images</source>
        <translation>Retirer définitivement les images</translation>
    </message>
    <message>
        <source>Close images</source>
        <translation>Fermer les images</translation>
    </message>
    <message>
        <source>Destroy the %1 selected images? They can&apos;t be brought back.</source>
        <translation>Retirer définitivement les %1 images sélectionnées&#xa0;? Elles ne pourront pas être récupérées.</translation>
    </message>
    <message>
        <source>Close the %1 selected images?</source>
        <translation>Fermer les %1 images sélectionnées&#xa0;?</translation>
    </message>
    <message>
        <source>Ctrl+W closes the image</source>
        <translation>Ctrl+W ferme l’image</translation>
    </message>
    <message>
        <source>Clicks go through the image</source>
        <translation>Les clics traversent l’image</translation>
    </message>
    <message>
        <source>The image takes clicks again</source>
        <translation>L’image reçoit à nouveau les clics</translation>
    </message>
    <message>
        <source>Playing</source>
        <translation>Lecture</translation>
    </message>
    <message>
        <source>Paused</source>
        <translation>En pause</translation>
    </message>
    <message>
        <source>Speed: %1×</source>
        <translation>Vitesse&#xa0;: %1×</translation>
    </message>
    <message>
        <source>Color of the image</source>
        <translation>Couleur de l’image</translation>
    </message>
    <message>
        <source>Images (%1)</source>
        <translation>Images (%1)</translation>
    </message>
    <message>
        <source>All files (*)</source>
        <translation>Tous les fichiers (*)</translation>
    </message>
    <message>
        <source>Replace image</source>
        <translation>Remplacer l’image</translation>
    </message>
    <message>
        <source>A double click closes an image. This one stays until the next double click.</source>
        <translation>Un double-clic ferme une image. Celle-ci reste jusqu’au prochain double-clic.</translation>
    </message>
    <message>
        <source>Zoom: %1 %</source>
        <translation>Zoom&#xa0;: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Opacity: %1 %</source>
        <translation>Opacité&#xa0;: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Speed: %1 %</source>
        <translation>Vitesse&#xa0;: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Put the tool away</source>
        <translation>Ranger l’outil</translation>
    </message>
    <message>
        <source>Show the whole image</source>
        <translation>Afficher l’image entière</translation>
    </message>
    <message>
        <source>Turn the thumbnail into an image</source>
        <translation>Convertir la vignette en image</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>Pause</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>Lire</translation>
    </message>
    <message>
        <source>Previous frame</source>
        <translation>Image précédente</translation>
    </message>
    <message>
        <source>Next frame</source>
        <translation>Image suivante</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copier</translation>
    </message>
    <message>
        <source>Copy at 100 %</source>
        <translation>Copier à 100&#xa0;%</translation>
    </message>
    <message>
        <source>Save as...</source>
        <translation>Enregistrer sous...</translation>
    </message>
    <message>
        <source>Save at 100 % as...</source>
        <translation>Enregistrer à 100&#xa0;% sous...</translation>
    </message>
    <message>
        <source>Export the selected images...</source>
        <translation>Exporter les images sélectionnées...</translation>
    </message>
    <message>
        <source>Output options</source>
        <translation>Options de sortie</translation>
    </message>
    <message>
        <source>Copy the text on the image</source>
        <translation>Copier le texte placé sur l’image</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>Reconnaître le texte</translation>
    </message>
    <message>
        <source>Copy path</source>
        <translation>Copier le chemin</translation>
    </message>
    <message>
        <source>Copy text</source>
        <translation>Copier le texte</translation>
    </message>
    <message>
        <source>Copy HTML</source>
        <translation>Copier le HTML</translation>
    </message>
    <message>
        <source>Change the color...</source>
        <translation>Modifier la couleur...</translation>
    </message>
    <message>
        <source>Copy %1: %2</source>
        <translation>Copier %1&#xa0;: %2</translation>
    </message>
    <message>
        <source>Annotation toolbar</source>
        <translation>Barre d’annotation</translation>
    </message>
    <message>
        <source>Show annotations</source>
        <translation>Afficher les annotations</translation>
    </message>
    <message>
        <source>Ignore the text&apos;s format</source>
        <translation>Ignorer la mise en forme du texte</translation>
    </message>
    <message>
        <source>Shadow</source>
        <translation>Ombre</translation>
    </message>
    <message>
        <source>Always on top</source>
        <translation>Toujours au premier plan</translation>
    </message>
    <message>
        <source>Hide all others</source>
        <translation>Masquer toutes les autres</translation>
    </message>
    <message>
        <source>Show the others again</source>
        <translation>Réafficher les autres</translation>
    </message>
    <message>
        <source>Select all</source>
        <translation>Tout sélectionner</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>Zoom</translation>
    </message>
    <message>
        <source>Other size...</source>
        <translation>Autre taille...</translation>
    </message>
    <message>
        <source>Now %1</source>
        <translation>Actuellement %1</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>Mise à l’échelle lissée</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Arrière-plan</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>Transparent</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>Transparent, mais reçoit les clics</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>Damier foncé</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>Damier clair</translation>
    </message>
    <message>
        <source>Custom color...</source>
        <translation>Couleur personnalisée...</translation>
    </message>
    <message>
        <source>Image</source>
        <translation>Image</translation>
    </message>
    <message>
        <source>Rotate left</source>
        <translation>Faire pivoter vers la gauche</translation>
    </message>
    <message>
        <source>Rotate right</source>
        <translation>Faire pivoter vers la droite</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>Retourner horizontalement</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>Retourner verticalement</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>Niveaux de gris</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>Couleurs inversées</translation>
    </message>
    <message>
        <source>Replace by the clipboard</source>
        <translation>Remplacer par le presse-papiers</translation>
    </message>
    <message>
        <source>Replace by a file...</source>
        <translation>Remplacer par un fichier...</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>Afficher dans le dossier</translation>
    </message>
    <message>
        <source>Move to group</source>
        <translation>Déplacer vers le groupe</translation>
    </message>
    <message>
        <source>New group...</source>
        <translation>Nouveau groupe...</translation>
    </message>
    <message>
        <source>Desktop</source>
        <translation>Bureau</translation>
    </message>
    <message>
        <source>All desktops</source>
        <translation>Tous les bureaux</translation>
    </message>
    <message>
        <source>This desktop</source>
        <translation>Ce bureau</translation>
    </message>
    <message>
        <source>Desktop %1</source>
        <translation>Bureau %1</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Fermer</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>Retirer définitivement</translation>
    </message>
    <message>
        <source>yes</source>
        <translation>oui</translation>
    </message>
    <message>
        <source>no</source>
        <translation>non</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>Groupe</translation>
    </message>
    <message>
        <source>Speed</source>
        <translation>Vitesse</translation>
    </message>
    <message>
        <source>Opacity</source>
        <translation>Opacité</translation>
    </message>
    <message>
        <source>Rotation</source>
        <translation>Rotation</translation>
    </message>
    <message>
        <source>Mirrored horizontally</source>
        <translation>Retournée horizontalement</translation>
    </message>
    <message>
        <source>Mirrored vertically</source>
        <translation>Retournée verticalement</translation>
    </message>
    <message>
        <source>Inverted</source>
        <translation>Couleurs inversées</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1&#xa0;: %2</translation>
    </message>
    <message>
        <source>Close the %1 selected images? Of these, %2 can be brought back.</source>
        <translation>Fermer les %1 images sélectionnées&#xa0;? Parmi elles, récupérables&#xa0;: %2.</translation>
    </message>
</context>
<context>
    <name>PinStore</name>
    <message>
        <source>Pinned images not saved</source>
        <translation>Images épinglées non enregistrées</translation>
    </message>
    <message>
        <source>The state of the pinned images couldn&apos;t be written to the disk. Saving it is tried again.</source>
        <translation>L’état des images épinglées n’a pas pu être écrit sur le disque. Une nouvelle tentative aura lieu.</translation>
    </message>
    <message>
        <source>Saving the pinned images</source>
        <translation>Enregistrement des images épinglées</translation>
    </message>
</context>
<context>
    <name>PinnedWindows</name>
    <message>
        <source>The file holds no image that can be read, or one that is too large:</source>
        <translation>Le fichier ne contient aucune image lisible, ou celle-ci est trop grande&#xa0;:</translation>
    </message>
    <message>
        <source>Image not pinned</source>
        <translation>Image non épinglée</translation>
    </message>
    <message>
        <source>Pin images</source>
        <translation>Épingler les images</translation>
    </message>
    <message numerus="yes">
        <source>Do you want to pin %n images?</source>
        <translation>
            <numerusform>Voulez-vous épingler %n image&#xa0;?</numerusform>
            <numerusform>Voulez-vous épingler %n images&#xa0;?</numerusform>
        </translation>
    </message>
    <message>
        <source>All images take clicks again</source>
        <translation>Toutes les images reçoivent à nouveau les clics</translation>
    </message>
    <message>
        <source>The disk with the file doesn&apos;t answer:</source>
        <translation>Le disque qui contient le fichier ne répond pas :</translation>
    </message>
</context>
<context>
    <name>PixelUnitButton</name>
    <message>
        <source>Pixels (px)</source>
        <translation>Pixels (px)</translation>
    </message>
    <message>
        <source>Device-independent pixels (dip)</source>
        <translation>Pixels indépendants du périphérique (dip)</translation>
    </message>
</context>
<context>
    <name>PlusMinusButton</name>
    <message>
        <source>Corner radius: scroll the mouse wheel to change it</source>
        <translation>Rayon des coins&#xa0;: tournez la molette pour le modifier</translation>
    </message>
</context>
<context>
    <name>QKeySequenceEdit</name>
    <message>
        <source>Press shortcut</source>
        <translation>Appuyez sur le raccourci</translation>
    </message>
</context>
<context>
    <name>QShortcut</name>
    <message>
        <source>Ctrl</source>
        <translation>Ctrl</translation>
    </message>
    <message>
        <source>Shift</source>
        <translation>Maj</translation>
    </message>
    <message>
        <source>Alt</source>
        <translation>Alt</translation>
    </message>
    <message>
        <source>Space</source>
        <translation>Espace</translation>
    </message>
    <message>
        <source>Del</source>
        <translation>Suppr</translation>
    </message>
    <message>
        <source>Esc</source>
        <translation>Échap</translation>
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
        <translation>Coins arrondis (%1)</translation>
    </message>
    <message>
        <source>on</source>
        <translation>activés</translation>
    </message>
    <message>
        <source>off</source>
        <translation>désactivés</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber</name>
    <message>
        <source>The desktop refuses screenshots</source>
        <translation>Le bureau refuse les captures d’écran</translation>
    </message>
    <message>
        <source>It was told so once and doesn&apos;t ask again. Click here to be asked at the next capture.</source>
        <translation>L’accès a été refusé une fois et n’est plus redemandé. Cliquez ici pour que la question soit posée à la prochaine capture.</translation>
    </message>
    <message>
        <source>The desktop provides no screenshots</source>
        <translation>Le bureau ne fournit pas de captures d’écran</translation>
    </message>
    <message>
        <source>Install its part of xdg-desktop-portal and log in again. sway needs xdg-desktop-portal-wlr, xdg-desktop-portal-gtk and grim.</source>
        <translation>Installez sa partie de xdg-desktop-portal et reconnectez-vous. sway a besoin de xdg-desktop-portal-wlr, xdg-desktop-portal-gtk et grim.</translation>
    </message>
    <message>
        <source>The desktop didn&apos;t answer.</source>
        <translation>Le bureau n’a pas répondu.</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber_x11</name>
    <message>
        <source>The X server hides the screen from programs that it doesn&apos;t trust. With ssh use -Y, not -X.</source>
        <translation>Le serveur X cache l’écran aux programmes auxquels il ne fait pas confiance. Avec ssh, utilisez -Y au lieu de -X.</translation>
    </message>
</context>
<context>
    <name>SettingBinder</name>
    <message>
        <source>Choose a folder</source>
        <translation>Choisir un dossier</translation>
    </message>
    <message>
        <source>Choose a file</source>
        <translation>Choisir un fichier</translation>
    </message>
    <message>
        <source>Choose a color</source>
        <translation>Choisir une couleur</translation>
    </message>
    <message>
        <source>Choose a font</source>
        <translation>Choisir une police</translation>
    </message>
    <message>
        <source>Sound files (*.wav)</source>
        <translation>Fichiers son (*.wav)</translation>
    </message>
</context>
<context>
    <name>Settings</name>
    <message>
        <source>Settings can&apos;t be saved</source>
        <translation>Impossible d’enregistrer les paramètres</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be written. Changes will be lost when the program ends.</source>
        <translation>Le fichier des paramètres ne peut pas être écrit. Les modifications seront perdues à la fermeture du programme.</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be read. Until it can, the built-in settings apply and changes are lost when the program ends.</source>
        <translation>Le fichier des paramètres ne peut pas être lu. Tant que c’est le cas, les paramètres par défaut s’appliquent et les modifications seront perdues à la fermeture du programme.</translation>
    </message>
</context>
<context>
    <name>ShortcutEdit</name>
    <message>
        <source>The shortcut is switched off at the moment.</source>
        <translation>Le raccourci est désactivé pour le moment.</translation>
    </message>
    <message>
        <source>The shortcut is too simple and would not be registered.</source>
        <translation>Le raccourci est trop simple et ne serait pas enregistré.</translation>
    </message>
    <message>
        <source>The shortcut is already in use.</source>
        <translation>Le raccourci est déjà utilisé.</translation>
    </message>
    <message>
        <source>The shortcut has already been registered by another program.</source>
        <translation>Le raccourci est déjà enregistré par un autre programme.</translation>
    </message>
    <message>
        <source>The shortcut cannot be recognized.</source>
        <translation>Le raccourci n’est pas reconnu.</translation>
    </message>
</context>
<context>
    <name>SizePresetsDialog</name>
    <message>
        <source>Edit presets</source>
        <translation>Modifier les préréglages</translation>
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
        <translation>Format&#xa0;:
• Pour une taille&#xa0;: largeur hauteur
• Pour une zone&#xa0;: gauche haut largeur hauteur

• Vous pouvez nommer le préréglage en ajoutant un nom à la fin de la ligne
• Vous pouvez utiliser «&#xa0;---&#xa0;» comme séparateur

Exemples&#xa0;:
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 icône</translation>
    </message>
</context>
<context>
    <name>SnipOutput</name>
    <message>
        <source>Click here to open the snip again.</source>
        <translation>Cliquez ici pour rouvrir la capture.</translation>
    </message>
</context>
<context>
    <name>Snipper</name>
    <message>
        <source>Quit snipping</source>
        <translation>Quitter la capture</translation>
    </message>
    <message>
        <source>Do you want to quit snipping?</source>
        <translation>Voulez-vous quitter la capture&#xa0;?</translation>
    </message>
    <message>
        <source>&amp;Don&apos;t ask again</source>
        <translation>&amp;Ne plus demander</translation>
    </message>
    <message>
        <source>Size of the area</source>
        <translation>Taille de la zone</translation>
    </message>
    <message>
        <source>Error: cannot detect display device. Please restart Corvella.</source>
        <translation>Erreur&#xa0;: aucun périphérique d’affichage détecté. Veuillez redémarrer Corvella.</translation>
    </message>
    <message>
        <source>No snip was taken</source>
        <translation>Aucune capture effectuée</translation>
    </message>
    <message>
        <source>Another capture is open.</source>
        <translation>Une autre capture est ouverte.</translation>
    </message>
    <message>
        <source>No QR code / barcode detected.</source>
        <translation>Aucun code QR ni code-barres détecté.</translation>
    </message>
    <message>
        <source>QR code / barcode scan result</source>
        <translation>Résultat du scan (code QR ou code-barres)</translation>
    </message>
    <message>
        <source>Press Esc twice quickly to leave the whiteboard.</source>
        <translation>Appuyez deux fois rapidement sur Échap pour quitter le tableau blanc.</translation>
    </message>
    <message>
        <source>The last area is on none of the screens.</source>
        <translation>La dernière zone ne se trouve sur aucun des écrans.</translation>
    </message>
    <message>
        <source>A file dialog is open.</source>
        <translation>Une fenêtre de choix de fichier est ouverte.</translation>
    </message>
</context>
<context>
    <name>TesseractOcr</name>
    <message>
        <source>The program tesseract failed.</source>
        <translation>Le programme tesseract a échoué.</translation>
    </message>
    <message>
        <source>Install the package tesseract-ocr, or choose a web service in the preferences and enter your keys for it.</source>
        <translation>Installez le paquet tesseract-ocr, ou choisissez un service web dans les préférences et saisissez vos clés.</translation>
    </message>
</context>
<context>
    <name>TrayMenu</name>
    <message>
        <source>Preferences</source>
        <translation>Préférences</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Aide</translation>
    </message>
    <message>
        <source>Restart</source>
        <translation>Redémarrer</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>Quitter</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>Capturer</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Coller</translation>
    </message>
    <message>
        <source>Disable hotkeys</source>
        <translation>Désactiver les raccourcis</translation>
    </message>
    <message>
        <source>Move off-screen images back (%1)</source>
        <translation>Ramener les images sorties de l’écran (%1)</translation>
    </message>
    <message>
        <source>Hide images</source>
        <translation>Masquer les images</translation>
    </message>
    <message>
        <source>Show images</source>
        <translation>Afficher les images</translation>
    </message>
    <message>
        <source>Remove empty groups</source>
        <translation>Supprimer les groupes vides</translation>
    </message>
    <message>
        <source>New group</source>
        <translation>Nouveau groupe</translation>
    </message>
    <message>
        <source>Group manager</source>
        <translation>Gestionnaire de groupes</translation>
    </message>
    <message>
        <source>Image groups</source>
        <translation>Groupes d’images</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>Renommer</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Supprimer</translation>
    </message>
    <message>
        <source>Open config file</source>
        <translation>Ouvrir le fichier de configuration</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>Ouvrir le fichier journal</translation>
    </message>
    <message>
        <source>Flush log</source>
        <translation>Écrire le journal sur le disque</translation>
    </message>
    <message>
        <source>Developer</source>
        <translation>Développeur</translation>
    </message>
    <message>
        <source>New version available</source>
        <translation>Nouvelle version disponible</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Rechercher des mises à jour</translation>
    </message>
    <message>
        <source>Checking for updates</source>
        <translation>Recherche de mises à jour</translation>
    </message>
    <message>
        <source>Clear snip history</source>
        <translation>Effacer l’historique des captures</translation>
    </message>
</context>
<context>
    <name>UpdateChecker</name>
    <message>
        <source>The list of updates is damaged in line %1.</source>
        <translation>La liste des mises à jour est endommagée à la ligne %1.</translation>
    </message>
    <message>
        <source>Can&apos;t unpack the update: %1 (error %2)</source>
        <translation>Impossible de décompresser la mise à jour&#xa0;: %1 (erreur %2)</translation>
    </message>
    <message>
        <source>The update has been unpacked.</source>
        <translation>La mise à jour a été décompressée.</translation>
    </message>
    <message>
        <source>Can&apos;t look for updates: %1</source>
        <translation>Impossible de rechercher des mises à jour&#xa0;: %1</translation>
    </message>
    <message>
        <source>The download failed: %1</source>
        <translation>Le téléchargement a échoué&#xa0;: %1</translation>
    </message>
    <message>
        <source>Downloading the update...</source>
        <translation>Téléchargement de la mise à jour...</translation>
    </message>
    <message>
        <source>the connection was lost.</source>
        <translation>la connexion a été interrompue.</translation>
    </message>
    <message>
        <source>the server answered with error %1.</source>
        <translation>le serveur a répondu par l’erreur %1.</translation>
    </message>
    <message>
        <source>the file isn&apos;t the one that was announced.</source>
        <translation>le fichier n’est pas celui qui était annoncé.</translation>
    </message>
    <message>
        <source>it can&apos;t be saved in %1. Is the disk full?</source>
        <translation>impossible de l’enregistrer dans %1. Le disque est-il plein&#xa0;?</translation>
    </message>
    <message>
        <source>Saved as %1</source>
        <translation>Enregistrée sous %1</translation>
    </message>
    <message>
        <source>The update has been downloaded and can be installed now.</source>
        <translation>La mise à jour a été téléchargée et peut maintenant être installée.</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Fermer</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>Afficher dans le dossier</translation>
    </message>
    <message>
        <source>The update couldn&apos;t be downloaded.</source>
        <translation>La mise à jour n’a pas pu être téléchargée.</translation>
    </message>
    <message>
        <source>Please try again later.</source>
        <translation>Veuillez réessayer plus tard.</translation>
    </message>
    <message>
        <source>The package has been removed.</source>
        <translation>Le paquet a été supprimé.</translation>
    </message>
    <message>
        <source>The package can&apos;t be removed.</source>
        <translation>Le paquet ne peut pas être supprimé.</translation>
    </message>
</context>
<context>
    <name>UpdaterDialog</name>
    <message>
        <source>Checking...</source>
        <translation>Recherche...</translation>
    </message>
    <message>
        <source>Check again</source>
        <translation>Rechercher à nouveau</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>Masquer</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Annuler</translation>
    </message>
    <message>
        <source>There are no release notes.</source>
        <translation>Il n’y a pas de notes de version.</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>Mise à jour</translation>
    </message>
    <message>
        <source>Close the window without the update?</source>
        <translation>Fermer la fenêtre sans faire la mise à jour&#xa0;?</translation>
    </message>
</context>
<context>
    <name>WebOcrProvider</name>
    <message>
        <source>The web service answered something unknown.</source>
        <translation>Le service web a renvoyé une réponse inconnue.</translation>
    </message>
    <message>
        <source>Enter your keys for the web service in the preferences, or install the package tesseract-ocr and choose it there.</source>
        <translation>Saisissez vos clés pour le service web dans les préférences, ou installez le paquet tesseract-ocr et choisissez-le au même endroit.</translation>
    </message>
    <message>
        <source>%1 didn&apos;t answer in time.</source>
        <translation>%1 n’a pas répondu à temps.</translation>
    </message>
    <message>
        <source>%1 refused your keys. Check them in the preferences.</source>
        <translation>%1 a refusé vos clés. Vérifiez-les dans les préférences.</translation>
    </message>
    <message>
        <source>%1 answered with the error %2.</source>
        <translation>%1 a répondu par l’erreur %2.</translation>
    </message>
    <message>
        <source>%1 can&apos;t be reached: %2</source>
        <translation>%1 est injoignable&#xa0;: %2</translation>
    </message>
    <message>
        <source>The answer of %1 broke off.</source>
        <translation>La réponse de %1 s’est interrompue.</translation>
    </message>
</context>
<context>
    <name>commanddialog</name>
    <message>
        <source>Add command</source>
        <translation>Ajouter une commande</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>Nom&#xa0;:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>Préréglages</translation>
    </message>
    <message>
        <source>Command:</source>
        <translation>Commande&#xa0;:</translation>
    </message>
    <message>
        <source>Test</source>
        <translation>Tester</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>Exceptions&#xa0;:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>Saisissez les noms ou chemins des exécutables, séparés par des virgules (p. ex. a.exe, games/*)</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Supprimer</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Annuler</translation>
    </message>
</context>
<context>
    <name>customsnipdialog</name>
    <message>
        <source>Custom snip</source>
        <translation>Capture personnalisée</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>En haut à gauche&#xa0;:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Taille&#xa0;:</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>Préréglage</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>Délai&#xa0;:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Annuler</translation>
    </message>
</context>
<context>
    <name>groupmanager</name>
    <message>
        <source>Manage Groups</source>
        <translation>Gérer les groupes</translation>
    </message>
    <message>
        <source>Image groups:</source>
        <translation>Groupes d’images&#xa0;:</translation>
    </message>
</context>
<context>
    <name>keybindingdialog</name>
    <message>
        <source>Key Bindings</source>
        <translation>Raccourcis clavier</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copier</translation>
    </message>
</context>
<context>
    <name>newgroup</name>
    <message>
        <source>Create New Group</source>
        <translation>Créer un groupe</translation>
    </message>
    <message>
        <source>Group name:</source>
        <translation>Nom du groupe&#xa0;:</translation>
    </message>
    <message>
        <source>Activate after creation</source>
        <translation>Activer après la création</translation>
    </message>
</context>
<context>
    <name>optionsdialog</name>
    <message>
        <source>General</source>
        <translation>Général</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>Langue&#xa0;:</translation>
    </message>
    <message>
        <source>The interface language of Corvella</source>
        <translation>La langue de l’interface de Corvella</translation>
    </message>
    <message>
        <source>Run Corvella when the operating system starts.</source>
        <translation>Lancer Corvella au démarrage du système d’exploitation.</translation>
    </message>
    <message>
        <source>Run on system startup</source>
        <translation>Lancer au démarrage du système</translation>
    </message>
    <message>
        <source>Run as administrator for startup.</source>
        <translation>Lancer en tant qu’administrateur au démarrage.</translation>
    </message>
    <message>
        <source>As administrator</source>
        <translation>En tant qu’administrateur</translation>
    </message>
    <message>
        <source>So that the global hotkeys are effective when the active window has administrator privileges.</source>
        <translation>Pour que les raccourcis globaux fonctionnent aussi quand la fenêtre active a les droits d’administrateur.</translation>
    </message>
    <message>
        <source>Automatically backup the status of the snipping window as well as the image windows, so that they can be recovered the next time you open Corvella.</source>
        <translation>Sauvegarder automatiquement l’état de la capture et des fenêtres d’image, afin de les restaurer à la prochaine ouverture de Corvella.</translation>
    </message>
    <message>
        <source>Auto backup</source>
        <translation>Sauvegarde automatique</translation>
    </message>
    <message>
        <source>Improve the response speed of snipping by automatically reloading dlls periodically.</source>
        <translation>Accélère le démarrage de la capture en rechargeant régulièrement les DLL.</translation>
    </message>
    <message>
        <source>Keep responsive</source>
        <translation>Rester réactif</translation>
    </message>
    <message>
        <source>Add more commands to the tray menu.</source>
        <translation>Ajouter des commandes au menu de l’icône de notification.</translation>
    </message>
    <message>
        <source>Enhanced tray menu</source>
        <translation>Menu enrichi de l’icône de notification</translation>
    </message>
    <message>
        <source>If checked, image windows will not be scaled when moving across screens of different DPIs.
It&apos;s also useful for remote desktop connections to keep window arrangement.</source>
        <translation>Si cette option est cochée, les fenêtres d’image ne changent pas d’échelle en passant d’un écran à un autre de PPP différent.
Cela permet aussi de conserver la disposition des fenêtres lors des connexions à un bureau distant.</translation>
    </message>
    <message>
        <source>Disable window scaling on high DPI</source>
        <translation>Désactiver la mise à l’échelle des fenêtres en haute résolution</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>Niveau de journalisation&#xa0;:</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>Ouvrir le fichier journal</translation>
    </message>
    <message>
        <source>Configuration Storage</source>
        <translation>Emplacement de la configuration</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Chemin&#xa0;:</translation>
    </message>
    <message>
        <source>Open containing folder</source>
        <translation>Ouvrir le dossier parent</translation>
    </message>
    <message>
        <source>Open the config file in your default text editor.</source>
        <translation>Ouvrir le fichier de configuration dans votre éditeur de texte par défaut.</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Ouvrir</translation>
    </message>
    <message>
        <source>Change the location of the config file.</source>
        <translation>Changer l’emplacement du fichier de configuration.</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Changer</translation>
    </message>
    <message>
        <source>Hover over an option to see its detailed explanation.</source>
        <translation>Survolez une option pour afficher son explication détaillée.</translation>
    </message>
    <message>
        <source>Restore all settings on this page to their default states.</source>
        <translation>Rétablir les valeurs par défaut de tous les paramètres de cette page.</translation>
    </message>
    <message>
        <source>Restore Defaults</source>
        <translation>Rétablir les valeurs par défaut</translation>
    </message>
    <message>
        <source>Interface</source>
        <translation>Interface</translation>
    </message>
    <message>
        <source>Interface font:</source>
        <translation>Police de l’interface&#xa0;:</translation>
    </message>
    <message>
        <source>Theme color:</source>
        <translation>Couleur d’accentuation&#xa0;:</translation>
    </message>
    <message>
        <source>Tray icon:</source>
        <translation>Icône de notification&#xa0;:</translation>
    </message>
    <message>
        <source>Use default tray icon.</source>
        <translation>Utiliser l’icône de notification par défaut.</translation>
    </message>
    <message>
        <source>Auto</source>
        <translation>Auto</translation>
    </message>
    <message>
        <source>Use tray icon with custom color.</source>
        <translation>Utiliser une icône de notification de couleur personnalisée.</translation>
    </message>
    <message>
        <source>Set the color for the tray icon.</source>
        <translation>Définir la couleur de l’icône de notification.</translation>
    </message>
    <message>
        <source>Custom</source>
        <translation>Personnalisée</translation>
    </message>
    <message>
        <source>Follow system theme</source>
        <translation>Suivre le thème du système</translation>
    </message>
    <message>
        <source>The theme color of Corvella</source>
        <translation>La couleur d’accentuation de Corvella</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Loupe</translation>
    </message>
    <message>
        <source>Show up automatically for:</source>
        <translation>Afficher automatiquement pour&#xa0;:</translation>
    </message>
    <message>
        <source>Normal snip</source>
        <translation>Capture normale</translation>
    </message>
    <message>
        <source>Super snip</source>
        <translation>Capture directe</translation>
    </message>
    <message>
        <source>Color values:</source>
        <translation>Valeurs des couleurs&#xa0;:</translation>
    </message>
    <message>
        <source>No &apos;#&apos;</source>
        <translation>Sans «&#xa0;#&#xa0;»</translation>
    </message>
    <message>
        <source>Show HEX values in uppercase</source>
        <translation>Afficher les valeurs HEX en majuscules</translation>
    </message>
    <message>
        <source>Color space:</source>
        <translation>Espace de couleurs&#xa0;:</translation>
    </message>
    <message>
        <source>Show:</source>
        <translation>Afficher&#xa0;:</translation>
    </message>
    <message>
        <source>Grid lines</source>
        <translation>Quadrillage</translation>
    </message>
    <message>
        <source>Screen coordinate</source>
        <translation>Coordonnées à l’écran</translation>
    </message>
    <message>
        <source>Usage tips</source>
        <translation>Conseils d’utilisation</translation>
    </message>
    <message>
        <source>Magnification level:</source>
        <translation>Niveau de grossissement&#xa0;:</translation>
    </message>
    <message>
        <source>Toolbar</source>
        <translation>Barre d’outils</translation>
    </message>
    <message>
        <source>Use separate colors for different shapes</source>
        <translation>Utiliser des couleurs distinctes pour chaque forme</translation>
    </message>
    <message>
        <source>Enable selecting any types of drawn annotations on hovering.
If unchecked, only the active type of annotations can be selected on hovering.</source>
        <translation>Permet de sélectionner au survol tous les types d’annotations.
Si cette option n’est pas cochée, seul le type d’annotation actif peut être sélectionné au survol.</translation>
    </message>
    <message>
        <source>Free select</source>
        <translation>Sélection libre</translation>
    </message>
    <message>
        <source>Disable reedition for Eraser</source>
        <translation>Désactiver la modification ultérieure de la gomme</translation>
    </message>
    <message>
        <source>Show &quot;Share&quot; button</source>
        <translation>Afficher le bouton «&#xa0;Partager&#xa0;»</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.
Corvella must not be run as elevated in order to show the &quot;Share&quot; button.</source>
        <translation>Redémarrez Corvella pour appliquer la modification.
Le bouton «&#xa0;Partager&#xa0;» n’apparaît que si Corvella est lancé sans privilèges élevés.</translation>
    </message>
    <message>
        <source>Number of pen sizes:</source>
        <translation>Nombre d’épaisseurs de trait&#xa0;:</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.</source>
        <translation>Redémarrez Corvella pour appliquer la modification.</translation>
    </message>
    <message>
        <source>Palette</source>
        <translation>Palette</translation>
    </message>
    <message>
        <source>Number of colors:</source>
        <translation>Nombre de couleurs&#xa0;:</translation>
    </message>
    <message>
        <source>Click or drag the color buttons to customize the palette.</source>
        <translation>Cliquez sur les boutons de couleur ou faites-les glisser pour personnaliser la palette.</translation>
    </message>
    <message>
        <source>Apply to</source>
        <translation>Appliquer à</translation>
    </message>
    <message>
        <source>Import from clipboard</source>
        <translation>Importer du presse-papiers</translation>
    </message>
    <message>
        <source>Export to clipboard</source>
        <translation>Exporter vers le presse-papiers</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>Capturer</translation>
    </message>
    <message>
        <source>Display</source>
        <translation>Affichage</translation>
    </message>
    <message>
        <source>Border width:</source>
        <translation>Épaisseur de la bordure&#xa0;:</translation>
    </message>
    <message>
        <source>Set the width of the border around the snipping area.</source>
        <translation>Définir l’épaisseur de la bordure autour de la zone de capture.</translation>
    </message>
    <message>
        <source>px</source>
        <translation>px</translation>
    </message>
    <message>
        <source>Mask color:</source>
        <translation>Couleur du masque&#xa0;:</translation>
    </message>
    <message>
        <source>The mask color of snipping</source>
        <translation>La couleur du masque pendant la capture</translation>
    </message>
    <message>
        <source>Show anchors around the snipping area.</source>
        <translation>Afficher des poignées autour de la zone de capture.</translation>
    </message>
    <message>
        <source>Show anchors</source>
        <translation>Afficher les poignées</translation>
    </message>
    <message>
        <source>Anchors&apos; border color:</source>
        <translation>Couleur de bordure des poignées&#xa0;:</translation>
    </message>
    <message>
        <source>In the magnifier, show:</source>
        <translation>Dans la loupe, afficher&#xa0;:</translation>
    </message>
    <message>
        <source>Show the mask in the magnifier.</source>
        <translation>Afficher le masque dans la loupe.</translation>
    </message>
    <message>
        <source>mask</source>
        <translation>masque</translation>
    </message>
    <message>
        <source>Show the border of the snipping area in the magnifier.</source>
        <translation>Afficher la bordure de la zone de capture dans la loupe.</translation>
    </message>
    <message>
        <source>border</source>
        <translation>bordure</translation>
    </message>
    <message>
        <source>Show the anchors in the magnifier.</source>
        <translation>Afficher les poignées dans la loupe.</translation>
    </message>
    <message>
        <source>anchors</source>
        <translation>poignées</translation>
    </message>
    <message>
        <source>Automatically show the fullscreen cross lines every time you start snipping.</source>
        <translation>Afficher automatiquement le réticule plein écran au début de chaque capture.</translation>
    </message>
    <message>
        <source>Show fullscreen cross lines</source>
        <translation>Afficher le réticule plein écran</translation>
    </message>
    <message>
        <source>Never show auxiliary lines</source>
        <translation>Ne jamais afficher les lignes de repère</translation>
    </message>
    <message>
        <source>Show key binding tips</source>
        <translation>Afficher les conseils sur les raccourcis clavier</translation>
    </message>
    <message>
        <source>Behavior</source>
        <translation>Comportement</translation>
    </message>
    <message>
        <source>Auto detect the regions of windows when snipping.</source>
        <translation>Détecter automatiquement les zones des fenêtres pendant la capture.</translation>
    </message>
    <message>
        <source>Auto detect windows</source>
        <translation>Détecter automatiquement les fenêtres</translation>
    </message>
    <message>
        <source>Hide the 1x1 region indicator before you decide the snipping region.</source>
        <translation>Masquer l’indicateur 1 × 1 tant que la zone de capture n’est pas choisie.</translation>
    </message>
    <message>
        <source>Hide 1x1</source>
        <translation>Masquer 1 × 1</translation>
    </message>
    <message>
        <source>Auto detect the regions of UI elements (like buttons and menus) when snipping.</source>
        <translation>Détecter automatiquement les zones des éléments d’interface (boutons, menus, etc.) pendant la capture.</translation>
    </message>
    <message>
        <source>Auto detect UI elements</source>
        <translation>Détecter automatiquement les éléments d’interface</translation>
    </message>
    <message>
        <source>You can also temporarily toggle it by pressing the Tab key when snipping.</source>
        <translation>Vous pouvez aussi basculer temporairement avec la touche Tab pendant la capture.</translation>
    </message>
    <message>
        <source>Capture the cursor by default.</source>
        <translation>Capturer le pointeur par défaut.</translation>
    </message>
    <message>
        <source>Capture the cursor</source>
        <translation>Capturer le pointeur</translation>
    </message>
    <message>
        <source>You can also show/hide the captured cursor via the ` or ! key when snipping.</source>
        <translation>Vous pouvez aussi afficher ou masquer le pointeur capturé avec la touche ` ou&#xa0;! pendant la capture.</translation>
    </message>
    <message>
        <source>Disable completely</source>
        <translation>Désactiver complètement</translation>
    </message>
    <message>
        <source>Check this if you never need cursor capture.
You will gain better response time on entering snipping.</source>
        <translation>Cochez cette option si vous ne capturez jamais le pointeur.
La capture démarrera plus vite.</translation>
    </message>
    <message>
        <source>Adjust colors for screenshots taken on HDR monitors</source>
        <translation>Ajuster les couleurs des captures d’écran faites sur des moniteurs HDR</translation>
    </message>
    <message>
        <source>Quit snipping if any window of other programs is activated.</source>
        <translation>Quitter la capture si une fenêtre d’un autre programme est activée.</translation>
    </message>
    <message>
        <source>Quit snipping if any other window is activated</source>
        <translation>Quitter la capture si une autre fenêtre est activée</translation>
    </message>
    <message>
        <source>Disable masking when File Dialog is shown</source>
        <translation>Désactiver le masque quand la boîte de dialogue de fichiers est affichée</translation>
    </message>
    <message>
        <source>Default annotation:</source>
        <translation>Annotation par défaut&#xa0;:</translation>
    </message>
    <message>
        <source>Max number of history areas:</source>
        <translation>Zones max. dans l’historique&#xa0;:</translation>
    </message>
    <message>
        <source>Loop</source>
        <translation>En boucle</translation>
    </message>
    <message>
        <source>Max number of history records:</source>
        <translation>Captures max. dans l’historique&#xa0;:</translation>
    </message>
    <message>
        <source>Set the max number of history records for snipping, which are stored in history/snip.</source>
        <translation>Définir le nombre maximal de captures conservées dans l’historique, enregistrées dans history/snip.</translation>
    </message>
    <message>
        <source>Include unsaved screenshots</source>
        <translation>Inclure les captures non enregistrées</translation>
    </message>
    <message>
        <source>Sound Effect</source>
        <translation>Effet sonore</translation>
    </message>
    <message>
        <source>Sound file:</source>
        <translation>Fichier son&#xa0;:</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>Lire</translation>
    </message>
    <message>
        <source>When:</source>
        <translation>Quand&#xa0;:</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved to clipboard.</source>
        <translation>Jouer un son quand une capture d’écran est copiée dans le presse-papiers.</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>Copier dans le presse-papiers</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved via Quick Save.</source>
        <translation>Jouer un son quand une capture d’écran est enregistrée par l’enregistrement rapide.</translation>
    </message>
    <message>
        <source>Quick Save</source>
        <translation>Enregistrement rapide</translation>
    </message>
    <message>
        <source>Pick a sound file (.wav).</source>
        <translation>Choisir un fichier son (.wav).</translation>
    </message>
    <message>
        <source>Keys</source>
        <translation>Touches</translation>
    </message>
    <message>
        <source>Disable mouse scrolling</source>
        <translation>Désactiver la molette de la souris</translation>
    </message>
    <message>
        <source>Ask for confirmation when Esc is pressed</source>
        <translation>Demander confirmation à l’appui sur Échap</translation>
    </message>
    <message>
        <source>Ignore simulated &quot;Copy&quot; commands from other programs</source>
        <translation>Ignorer les commandes «&#xa0;Copier&#xa0;» simulées par d’autres programmes</translation>
    </message>
    <message>
        <source>Ignore Win key:</source>
        <translation>Ignorer la touche Windows&#xa0;:</translation>
    </message>
    <message>
        <source>Ignore the left Windows key when snipping.</source>
        <translation>Ignorer la touche Windows de gauche pendant la capture.</translation>
    </message>
    <message>
        <source>Left</source>
        <translation>Gauche</translation>
    </message>
    <message>
        <source>Ignore the right Windows key when snipping.</source>
        <translation>Ignorer la touche Windows de droite pendant la capture.</translation>
    </message>
    <message>
        <source>Right</source>
        <translation>Droite</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Actions</translation>
    </message>
    <message>
        <source>Double-click:</source>
        <translation>Double-clic&#xa0;:</translation>
    </message>
    <message>
        <source>Which action to perform for double-click when snipping.</source>
        <translation>Action à effectuer lors d’un double-clic pendant la capture.</translation>
    </message>
    <message>
        <source>then</source>
        <translation>puis</translation>
    </message>
    <message>
        <source>quit snipping</source>
        <translation>quitter la capture</translation>
    </message>
    <message>
        <source>Middle-click:</source>
        <translation>Clic central&#xa0;:</translation>
    </message>
    <message>
        <source>Which action to perform for middle-click when snipping.</source>
        <translation>Action à effectuer lors d’un clic central pendant la capture.</translation>
    </message>
    <message>
        <source>&apos;Enter&apos; key:</source>
        <translation>Touche Entrée&#xa0;:</translation>
    </message>
    <message>
        <source>Which action to perform for pressing &apos;Enter&apos; when snipping.</source>
        <translation>Action à effectuer lors de l’appui sur Entrée pendant la capture.</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Coller</translation>
    </message>
    <message>
        <source>Let new image windows have shadows.
You can also find this option in the context menu of individual image window.</source>
        <translation>Les nouvelles fenêtres d’image ont une ombre.
Cette option se trouve aussi dans le menu contextuel de chaque fenêtre d’image.</translation>
    </message>
    <message>
        <source>Window shadow</source>
        <translation>Ombre des fenêtres</translation>
    </message>
    <message>
        <source>Set the color of the window shadow.</source>
        <translation>Définir la couleur de l’ombre des fenêtres.</translation>
    </message>
    <message>
        <source>Enable hotkeys on the context menu of image windows.</source>
        <translation>Activer les touches dans le menu contextuel des fenêtres d’image.</translation>
    </message>
    <message>
        <source>Mnemonics on the context menu</source>
        <translation>Touches d’accès dans le menu contextuel</translation>
    </message>
    <message>
        <source>Default background mode:</source>
        <translation>Arrière-plan par défaut&#xa0;:</translation>
    </message>
    <message>
        <source>Default opacity:</source>
        <translation>Opacité par défaut&#xa0;:</translation>
    </message>
    <message>
        <source>Set the default opacity for new image windows.
Range: 10 - 100</source>
        <translation>Définir l’opacité par défaut des nouvelles fenêtres d’image.
Plage&#xa0;: 10 - 100</translation>
    </message>
    <message>
        <source>Max window size:</source>
        <translation>Taille max. des fenêtres&#xa0;:</translation>
    </message>
    <message>
        <source>Fast thumbnail size:</source>
        <translation>Taille de la vignette rapide&#xa0;:</translation>
    </message>
    <message>
        <source>If the source is a screenshot, show it where you snipped.
If disabled, it would always be shown at the center of the primary screen.</source>
        <translation>Afficher une capture d’écran à l’endroit où elle a été faite.
Si cette option est désactivée, elle apparaît toujours au centre de l’écran principal.</translation>
    </message>
    <message>
        <source>Use snipping position</source>
        <translation>Utiliser la position de la capture</translation>
    </message>
    <message>
        <source>If not checked, zoom to the top-left corner.</source>
        <translation>Si cette option n’est pas cochée, le zoom se fait vers le coin supérieur gauche.</translation>
    </message>
    <message>
        <source>Zoom at mouse position</source>
        <translation>Zoomer à la position de la souris</translation>
    </message>
    <message>
        <source>This may cause flickers.</source>
        <translation>Cela peut provoquer des scintillements.</translation>
    </message>
    <message>
        <source>Let new images use smooth scaling when zooming.
You can also find this option in the context menu of individual image window.</source>
        <translation>Lisser les nouvelles images lors du zoom.
Cette option se trouve aussi dans le menu contextuel de chaque fenêtre d’image.</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>Mise à l’échelle lissée</translation>
    </message>
    <message>
        <source>Pin on all virtual desktops</source>
        <translation>Épingler sur tous les bureaux virtuels</translation>
    </message>
    <message>
        <source>Let the &apos;reset&apos; operation work on thumbnail too.</source>
        <translation>Appliquer aussi la réinitialisation aux vignettes.</translation>
    </message>
    <message>
        <source>Reset on thumbnail</source>
        <translation>Réinitialiser aussi les vignettes</translation>
    </message>
    <message>
        <source>Let the image window be translucent if its border is flashing.</source>
        <translation>Rendre la fenêtre d’image translucide quand sa bordure clignote.</translation>
    </message>
    <message>
        <source>Translucent when flashing</source>
        <translation>Translucide en clignotant</translation>
    </message>
    <message>
        <source>Flash the image windows after you have switched to another image group.</source>
        <translation>Faire clignoter les fenêtres d’image après le passage à un autre groupe d’images.</translation>
    </message>
    <message>
        <source>Flash after switching to another group</source>
        <translation>Clignoter après le passage à un autre groupe</translation>
    </message>
    <message>
        <source>When you paste, automatically hide all image windows, if any image window is currently flashing.</source>
        <translation>Lors du collage, masquer automatiquement toutes les fenêtres d’image si l’une d’elles clignote.</translation>
    </message>
    <message>
        <source>Hide all images if you paste when any image is flashing</source>
        <translation>Masquer toutes les images si vous collez pendant que l’une d’elles clignote</translation>
    </message>
    <message>
        <source>If not checked, the original window will be automatically hidden for drag-and-drop.</source>
        <translation>Si cette option n’est pas cochée, la fenêtre d’origine est automatiquement masquée lors du glisser-déposer.</translation>
    </message>
    <message>
        <source>Preserve the original window for drag-and-drop</source>
        <translation>Conserver la fenêtre d’origine lors du glisser-déposer</translation>
    </message>
    <message>
        <source>Hide all image windows when File Dialog is shown</source>
        <translation>Masquer toutes les fenêtres d’image quand la boîte de dialogue de fichiers est affichée</translation>
    </message>
    <message>
        <source>Ask for confirmation on closing multiple images</source>
        <translation>Demander confirmation avant de fermer plusieurs images</translation>
    </message>
    <message>
        <source>Ask for confirmation on destroying multiple images</source>
        <translation>Demander confirmation avant de retirer définitivement plusieurs images</translation>
    </message>
    <message>
        <source>When a new image is pasted:</source>
        <translation>Quand une nouvelle image est collée&#xa0;:</translation>
    </message>
    <message>
        <source>Let the border of a new image window flash.</source>
        <translation>Faire clignoter la bordure d’une nouvelle fenêtre d’image.</translation>
    </message>
    <message>
        <source>Flash</source>
        <translation>Clignoter</translation>
    </message>
    <message>
        <source>Let the new image window gain keyboard focus.</source>
        <translation>Donner le focus du clavier à la nouvelle fenêtre d’image.</translation>
    </message>
    <message>
        <source>Activate</source>
        <translation>Activer</translation>
    </message>
    <message>
        <source>Max recoverable closed images:</source>
        <translation>Nombre max. d’images fermées récupérables&#xa0;:</translation>
    </message>
    <message>
        <source>A closed image window can be recovered by another pasting if the number of closed images does not reach the limit.
When the limit is reached, the oldest one will be destroyed.</source>
        <translation>Une fenêtre d’image fermée peut être récupérée en collant à nouveau, tant que le nombre d’images fermées n’atteint pas la limite.
Quand la limite est atteinte, la plus ancienne est retirée définitivement.</translation>
    </message>
    <message>
        <source>Conversion</source>
        <translation>Conversion</translation>
    </message>
    <message>
        <source>Text to Image</source>
        <translation>Texte en image</translation>
    </message>
    <message>
        <source>Always treat text as plain text when converting text to image.</source>
        <translation>Toujours traiter le texte comme du texte brut lors de sa conversion en image.</translation>
    </message>
    <message>
        <source>Always ignore HTML formats</source>
        <translation>Toujours ignorer la mise en forme HTML</translation>
    </message>
    <message>
        <source>If you copy an image file, the first paste will show the image, the second paste will show the file path.
If you copy a non-image file, a paste will immediately show the file path.
If this option is checked, the above features will be disabled.</source>
        <translation>Si vous copiez un fichier image, le premier collage affiche l’image et le deuxième le chemin du fichier.
Si vous copiez un autre fichier, le collage affiche aussitôt son chemin.
Si cette option est cochée, ces fonctions sont désactivées.</translation>
    </message>
    <message>
        <source>Never paste file paths</source>
        <translation>Ne jamais coller les chemins de fichiers</translation>
    </message>
    <message>
        <source>Page margin:</source>
        <translation>Marge de la page&#xa0;:</translation>
    </message>
    <message>
        <source>The blank space around the text</source>
        <translation>L’espace vide autour du texte</translation>
    </message>
    <message>
        <source>Max width:</source>
        <translation>Largeur max.&#xa0;:</translation>
    </message>
    <message>
        <source>The max width of the image converted from text</source>
        <translation>La largeur maximale de l’image créée à partir du texte</translation>
    </message>
    <message>
        <source>Font:</source>
        <translation>Police&#xa0;:</translation>
    </message>
    <message>
        <source>The font used for plain text conversion</source>
        <translation>La police utilisée pour convertir le texte brut</translation>
    </message>
    <message>
        <source>Colors:</source>
        <translation>Couleurs&#xa0;:</translation>
    </message>
    <message>
        <source>The background color used for plain text conversion</source>
        <translation>La couleur d’arrière-plan utilisée pour convertir le texte brut</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Arrière-plan</translation>
    </message>
    <message>
        <source>The text color used for plain text conversion</source>
        <translation>La couleur du texte utilisée pour convertir le texte brut</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texte</translation>
    </message>
    <message>
        <source>Text-to-image conversion preview</source>
        <translation>Aperçu de la conversion du texte en image</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>Sortie</translation>
    </message>
    <message>
        <source>File</source>
        <translation>Fichier</translation>
    </message>
    <message>
        <source>Image quality:</source>
        <translation>Qualité de l’image&#xa0;:</translation>
    </message>
    <message>
        <source>Set the default output image quality.</source>
        <translation>Définir la qualité par défaut des images produites.</translation>
    </message>
    <message>
        <source>Range: 0 to 100 or -1.
Specify 0 to obtain small compressed files, 100 for large uncompressed files.
Specify -1 to let Corvella decide for you.</source>
        <translation>Plage&#xa0;: 0 à 100 ou -1.
Indiquez 0 pour de petits fichiers compressés, 100 pour de gros fichiers non compressés.
Indiquez -1 pour laisser Corvella décider.</translation>
    </message>
    <message>
        <source>Manual Save</source>
        <translation>Enregistrement manuel</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>Nom du fichier&#xa0;:</translation>
    </message>
    <message>
        <source>Preview:</source>
        <translation>Aperçu&#xa0;:</translation>
    </message>
    <message>
        <source>Remember last used image extension</source>
        <translation>Mémoriser la dernière extension d’image utilisée</translation>
    </message>
    <message>
        <source>Show notification</source>
        <translation>Afficher une notification</translation>
    </message>
    <message>
        <source>Browse the quick save folder.</source>
        <translation>Ouvrir le dossier de l’enregistrement rapide.</translation>
    </message>
    <message>
        <source>Open Folder</source>
        <translation>Ouvrir le dossier</translation>
    </message>
    <message>
        <source>Change the quick save folder.</source>
        <translation>Changer le dossier de l’enregistrement rapide.</translation>
    </message>
    <message>
        <source>Change Folder</source>
        <translation>Changer de dossier</translation>
    </message>
    <message>
        <source>Auto Save</source>
        <translation>Enregistrement automatique</translation>
    </message>
    <message>
        <source>Automatically save every screenshot will be saved to this folder.</source>
        <translation>Chaque capture d’écran est enregistrée automatiquement dans ce dossier.</translation>
    </message>
    <message>
        <source>Browse the auto save folder.</source>
        <translation>Ouvrir le dossier de l’enregistrement automatique.</translation>
    </message>
    <message>
        <source>Change the auto save folder.</source>
        <translation>Changer le dossier de l’enregistrement automatique.</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>Règles de nommage</translation>
    </message>
    <message>
        <source>Clipboard</source>
        <translation>Presse-papiers</translation>
    </message>
    <message>
        <source>Copy as Windows Bitmap:</source>
        <translation>Copier en tant que bitmap Windows&#xa0;:</translation>
    </message>
    <message>
        <source>Let the image be copied as Windows Bitmap, so that you
can then paste it into some special applications.
However, in the meantime, the alpha channel of the image is lost.</source>
        <translation>L’image est copiée en tant que bitmap Windows, ce qui
permet de la coller dans certaines applications.
En revanche, le canal alpha de l’image est perdu.</translation>
    </message>
    <message>
        <source>Screenshot</source>
        <translation>Capture d’écran</translation>
    </message>
    <message>
        <source>Image windows</source>
        <translation>Fenêtres d’image</translation>
    </message>
    <message>
        <source>Copy image as file:</source>
        <translation>Copier l’image en tant que fichier&#xa0;:</translation>
    </message>
    <message>
        <source>Always</source>
        <translation>Toujours</translation>
    </message>
    <message>
        <source>Disable</source>
        <translation>Désactiver</translation>
    </message>
    <message>
        <source>Text Recognition</source>
        <translation>Reconnaissance de texte</translation>
    </message>
    <message>
        <source>Play sound on completion</source>
        <translation>Jouer un son à la fin</translation>
    </message>
    <message>
        <source>OCR engine:</source>
        <translation>Moteur OCR&#xa0;:</translation>
    </message>
    <message>
        <source>Preferred language:</source>
        <translation>Langue préférée&#xa0;:</translation>
    </message>
    <message>
        <source>* Requires Windows 10 version 1903 or higher</source>
        <translation>* Nécessite Windows 10 version 1903 ou ultérieure</translation>
    </message>
    <message>
        <source>* Requires macOS 12  (Monterey) or later</source>
        <translation>* Nécessite macOS 12 (Monterey) ou ultérieur</translation>
    </message>
    <message>
        <source>API:</source>
        <translation>API&#xa0;:</translation>
    </message>
    <message>
        <source>API key:</source>
        <translation>Clé API&#xa0;:</translation>
    </message>
    <message>
        <source>Secret key:</source>
        <translation>Clé secrète&#xa0;:</translation>
    </message>
    <message>
        <source>Secret id:</source>
        <translation>ID secret&#xa0;:</translation>
    </message>
    <message>
        <source>Engine:</source>
        <translation>Moteur&#xa0;:</translation>
    </message>
    <message>
        <source>Executable:</source>
        <translation>Exécutable&#xa0;:</translation>
    </message>
    <message>
        <source>Options:</source>
        <translation>Options&#xa0;:</translation>
    </message>
    <message>
        <source>* Requires installation of &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</source>
        <translation>* Nécessite l’installation de &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</translation>
    </message>
    <message>
        <source>Control</source>
        <translation>Contrôles</translation>
    </message>
    <message>
        <source>Global Hotkeys</source>
        <translation>Raccourcis globaux</translation>
    </message>
    <message>
        <source>Add custom hotkey</source>
        <translation>Ajouter un raccourci personnalisé</translation>
    </message>
    <message>
        <source>Add new command</source>
        <translation>Ajouter une nouvelle commande</translation>
    </message>
    <message>
        <source>Super Snip</source>
        <translation>Capture directe</translation>
    </message>
    <message>
        <source>In-App Shortcuts</source>
        <translation>Raccourcis de l’application</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>Raccourcis clavier</translation>
    </message>
    <message>
        <source>Mouse</source>
        <translation>Souris</translation>
    </message>
    <message>
        <source>Image Operations</source>
        <translation>Opérations sur les images</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>Zoom&#xa0;:</translation>
    </message>
    <message>
        <source>or</source>
        <translation>ou</translation>
    </message>
    <message>
        <source>Adjust opacity:</source>
        <translation>Régler l’opacité&#xa0;:</translation>
    </message>
    <message>
        <source>Close image:</source>
        <translation>Fermer l’image&#xa0;:</translation>
    </message>
    <message>
        <source>Reset image:</source>
        <translation>Réinitialiser l’image&#xa0;:</translation>
    </message>
    <message>
        <source>Fast thumbnail:</source>
        <translation>Vignette rapide&#xa0;:</translation>
    </message>
    <message>
        <source>Copy text:</source>
        <translation>Copier le texte&#xa0;:</translation>
    </message>
    <message>
        <source>Selection thumbnail:</source>
        <translation>Vignette de la sélection&#xa0;:</translation>
    </message>
    <message>
        <source>* If conflicted, the upper operation will be matched</source>
        <translation>* En cas de conflit, l’opération la plus haute l’emporte</translation>
    </message>
    <message>
        <source>Tray Icon</source>
        <translation>Icône de notification</translation>
    </message>
    <message>
        <source>Left click:</source>
        <translation>Clic gauche&#xa0;:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>Préréglages</translation>
    </message>
    <message>
        <source>Middle click:</source>
        <translation>Clic central&#xa0;:</translation>
    </message>
    <message>
        <source>Right click:</source>
        <translation>Clic droit&#xa0;:</translation>
    </message>
    <message>
        <source>Hot Corner</source>
        <translation>Coins actifs</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>Activer</translation>
    </message>
    <message>
        <source>Corner size:</source>
        <translation>Taille des coins&#xa0;:</translation>
    </message>
    <message>
        <source>Trigger delay:</source>
        <translation>Délai de déclenchement&#xa0;:</translation>
    </message>
    <message>
        <source>ms</source>
        <translation>ms</translation>
    </message>
    <message>
        <source>Check interval:</source>
        <translation>Intervalle de vérification&#xa0;:</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>Exceptions&#xa0;:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>Saisissez les noms ou chemins des exécutables, séparés par des virgules (p. ex. a.exe, games/*)</translation>
    </message>
    <message>
        <source>Function</source>
        <translation>Fonction</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>En haut à gauche&#xa0;:</translation>
    </message>
    <message>
        <source>Top right:</source>
        <translation>En haut à droite&#xa0;:</translation>
    </message>
    <message>
        <source>Bottom left:</source>
        <translation>En bas à gauche&#xa0;:</translation>
    </message>
    <message>
        <source>Bottom right:</source>
        <translation>En bas à droite&#xa0;:</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>Mise à jour</translation>
    </message>
    <message>
        <source>Be the first to test new features of Corvella!</source>
        <translation>Testez les nouvelles fonctions de Corvella avant tout le monde&#xa0;!</translation>
    </message>
    <message>
        <source>Include beta builds</source>
        <translation>Inclure les versions bêta</translation>
    </message>
    <message>
        <source>Beta versions may contain more bugs.
Please report to the developer if you find any.</source>
        <translation>Les versions bêta peuvent contenir davantage de bugs.
Si vous en trouvez, merci de les signaler au développeur.</translation>
    </message>
    <message>
        <source>Check for updates on startup</source>
        <translation>Rechercher des mises à jour au démarrage</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>Délai&#xa0;:</translation>
    </message>
    <message>
        <source>s</source>
        <translation>s</translation>
    </message>
    <message>
        <source>Every</source>
        <translation>Toutes les</translation>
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
        <translation>Type de proxy&#xa0;:</translation>
    </message>
    <message>
        <source>Server:</source>
        <translation>Serveur&#xa0;:</translation>
    </message>
    <message>
        <source>Proxy server requires password</source>
        <translation>Le serveur proxy requiert un mot de passe</translation>
    </message>
    <message>
        <source>Username:</source>
        <translation>Nom d’utilisateur&#xa0;:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Mot de passe&#xa0;:</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Rechercher des mises à jour</translation>
    </message>
    <message>
        <source>About</source>
        <translation>À propos</translation>
    </message>
    <message>
        <source>Version</source>
        <translation>Version</translation>
    </message>
    <message>
        <source>Open source software used in Corvella</source>
        <translation>Logiciels open source utilisés dans Corvella</translation>
    </message>
    <message>
        <source>Licenses</source>
        <translation>Licences</translation>
    </message>
    <message>
        <source>Rate</source>
        <translation>Noter</translation>
    </message>
    <message>
        <source>Contact:</source>
        <translation>Contact&#xa0;:</translation>
    </message>
</context>
<context>
    <name>outputoptionswidget</name>
    <message>
        <source>Output Options:</source>
        <translation>Options de sortie&#xa0;:</translation>
    </message>
    <message>
        <source>Shadow:</source>
        <translation>Ombre&#xa0;:</translation>
    </message>
    <message>
        <source>Border:</source>
        <translation>Bordure&#xa0;:</translation>
    </message>
</context>
<context>
    <name>paintbar0</name>
    <message>
        <source>Undo (Ctrl+Z)</source>
        <translation>Annuler (Ctrl+Z)</translation>
    </message>
    <message>
        <source>Quit snipping (Esc)</source>
        <translation>Quitter la capture (Échap)</translation>
    </message>
    <message>
        <source>Share</source>
        <translation>Partager</translation>
    </message>
    <message>
        <source>Pin to screen (Ctrl+T)</source>
        <translation>Épingler à l’écran (Ctrl+T)</translation>
    </message>
    <message>
        <source>Save to file (Ctrl+S)</source>
        <translation>Enregistrer dans un fichier (Ctrl+S)</translation>
    </message>
    <message>
        <source>Copy to clipboard (Ctrl+C)</source>
        <translation>Copier dans le presse-papiers (Ctrl+C)</translation>
    </message>
    <message>
        <source>Finish edit (Esc)</source>
        <translation>Terminer la modification (Échap)</translation>
    </message>
</context>
<context>
    <name>paintbar1</name>
    <message>
        <source>Filled ellipse</source>
        <translation>Ellipse pleine</translation>
    </message>
    <message>
        <source>Fill with stroke</source>
        <translation>Remplissage avec bordure</translation>
    </message>
    <message>
        <source>Font family</source>
        <translation>Police</translation>
    </message>
    <message>
        <source>Font scale</source>
        <translation>Échelle de la police</translation>
    </message>
    <message>
        <source>Line start</source>
        <translation>Début de la ligne</translation>
    </message>
    <message>
        <source>Pen style</source>
        <translation>Style de trait</translation>
    </message>
    <message>
        <source>Line end</source>
        <translation>Fin de la ligne</translation>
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
        <translation>Annuler</translation>
    </message>
</context>
<context>
    <name>tipsdialog</name>
    <message>
        <source>Tips:</source>
        <translation>Conseils&#xa0;:</translation>
    </message>
</context>
<context>
    <name>updatedialog</name>
    <message>
        <source>Your version:</source>
        <translation>Votre version&#xa0;:</translation>
    </message>
    <message>
        <source>Last check:</source>
        <translation>Dernière vérification&#xa0;:</translation>
    </message>
    <message>
        <source>Latest version:</source>
        <translation>Dernière version&#xa0;:</translation>
    </message>
    <message>
        <source>Loading release notes...</source>
        <translation>Chargement des notes de version...</translation>
    </message>
    <message>
        <source>Download and install updates</source>
        <translation>Télécharger et installer les mises à jour</translation>
    </message>
</context>
<context>
    <name>zoominputdialog</name>
    <message>
        <source>Zoom Image</source>
        <translation>Zoomer l’image</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>Zoom&#xa0;:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Taille&#xa0;:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Annuler</translation>
    </message>
</context>
</TS>
