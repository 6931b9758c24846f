<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="es_ES" sourcelanguage="en">
<context>
    <name>AreaControls</name>
    <message>
        <source>Size of the area (click to change)</source>
        <translation>Tamaño del área (haga clic para cambiarlo)</translation>
    </message>
    <message>
        <source>Unit of the size</source>
        <translation>Unidad del tamaño</translation>
    </message>
    <message>
        <source>Refresh screenshot</source>
        <translation>Actualizar la captura de pantalla</translation>
    </message>
    <message>
        <source>Hold to see the live screen</source>
        <translation>Mantenga pulsado para ver la pantalla en vivo</translation>
    </message>
    <message>
        <source>Lock aspect ratio (on)</source>
        <translation>Bloquear la proporción (activado)</translation>
    </message>
    <message>
        <source>Lock aspect ratio (off)</source>
        <translation>Bloquear la proporción (desactivado)</translation>
    </message>
</context>
<context>
    <name>BarcodeButton</name>
    <message>
        <source>Click to copy the text</source>
        <translation>Haga clic para copiar el texto</translation>
    </message>
    <message>
        <source>Click to open the address</source>
        <translation>Haga clic para abrir la dirección</translation>
    </message>
    <message>
        <source>Ctrl+click to open the address</source>
        <translation>Ctrl+clic para abrir la dirección</translation>
    </message>
</context>
<context>
    <name>ColorBoard</name>
    <message>
        <source>Edit Color</source>
        <translation>Editar color</translation>
    </message>
</context>
<context>
    <name>ColorPicker</name>
    <message>
        <source>%1: next format</source>
        <translation>%1: formato siguiente</translation>
    </message>
    <message>
        <source>%1: RGB/HEX</source>
        <translation>%1: RGB/HEX</translation>
    </message>
    <message>
        <source>%1: copy the color</source>
        <translation>%1: copiar el color</translation>
    </message>
</context>
<context>
    <name>CommandDialog</name>
    <message>
        <source>Commands explained</source>
        <translation>Explicación de los comandos</translation>
    </message>
    <message>
        <source>All commands</source>
        <translation>Todos los comandos</translation>
    </message>
    <message>
        <source>Add an option</source>
        <translation>Añadir una opción</translation>
    </message>
    <message>
        <source>No name</source>
        <translation>Sin nombre</translation>
    </message>
    <message>
        <source>Give the command a name first.</source>
        <translation>Dé primero un nombre al comando.</translation>
    </message>
    <message>
        <source>No command</source>
        <translation>Sin comando</translation>
    </message>
    <message>
        <source>Enter a command, or choose one of the presets.</source>
        <translation>Introduzca un comando o elija uno de los preajustes.</translation>
    </message>
    <message>
        <source>Remove command</source>
        <translation>Eliminar comando</translation>
    </message>
    <message>
        <source>Remove &quot;%1&quot; and its key?</source>
        <translation>¿Eliminar «%1» y su atajo?</translation>
    </message>
    <message>
        <source>Edit command: %1</source>
        <translation>Editar comando: %1</translation>
    </message>
</context>
<context>
    <name>CommandPresets</name>
    <message>
        <source>Tool</source>
        <translation>Herramienta</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copiar</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>Fijar</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Guardado rápido</translation>
    </message>
    <message>
        <source>Rectangle</source>
        <translation>Rectángulo</translation>
    </message>
    <message>
        <source>Ellipse</source>
        <translation>Elipse</translation>
    </message>
    <message>
        <source>Line</source>
        <translation>Línea</translation>
    </message>
    <message>
        <source>Arrow</source>
        <translation>Flecha</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Lápiz</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Resaltador</translation>
    </message>
    <message>
        <source>Mosaic</source>
        <translation>Mosaico</translation>
    </message>
    <message>
        <source>Blur</source>
        <translation>Desenfoque</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texto</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Número</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupa</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Goma</translation>
    </message>
    <message>
        <source>Do nothing</source>
        <translation>No hacer nada</translation>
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
        <translation>Comando no válido</translation>
    </message>
    <message>
        <source>The command can&apos;t be understood. See the help about commands.</source>
        <translation>No se entiende el comando. La ayuda explica los comandos.</translation>
    </message>
    <message>
        <source>Its output names something that is neither a target nor an image file.</source>
        <translation>La salida indicada no es ni un destino ni un archivo de imagen.</translation>
    </message>
    <message>
        <source>The program is already running and its tray icon is hidden. The command &quot;corvella open-preferences&quot; brings it back.</source>
        <translation>El programa ya está en ejecución y su icono de la bandeja está oculto. El comando «corvella open-preferences» lo recupera.</translation>
    </message>
    <message>
        <source>The program is already running. You find it in the system tray.</source>
        <translation>El programa ya está en ejecución. Se encuentra en la bandeja del sistema.</translation>
    </message>
    <message>
        <source>Pinned images: %1</source>
        <translation>Imágenes fijadas: %1</translation>
    </message>
    <message>
        <source>Pinned images: %1, %2 of them shown</source>
        <translation>Imágenes fijadas: %1, de ellas %2 visibles</translation>
    </message>
    <message>
        <source>Group: %1</source>
        <translation>Grupo: %1</translation>
    </message>
    <message>
        <source>Corvella %1</source>
        <translation>Corvella %1</translation>
    </message>
    <message>
        <source>Snip: %1</source>
        <translation>Capturar: %1</translation>
    </message>
    <message>
        <source>Paste: %1</source>
        <translation>Pegar: %1</translation>
    </message>
    <message>
        <source>Hotkeys are disabled</source>
        <translation>Los atajos están desactivados</translation>
    </message>
    <message>
        <source>You have the latest version.</source>
        <translation>Esta es la última versión.</translation>
    </message>
    <message>
        <source>Version %1 is available.</source>
        <translation>La versión %1 está disponible.</translation>
    </message>
    <message>
        <source>Press %1 or click the tray icon to take a screenshot.</source>
        <translation>Pulse %1 o haga clic en el icono de la bandeja para hacer una captura de pantalla.</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot, or let a key of your desktop run this command: corvella snip</source>
        <translation>Haga clic en el icono de la bandeja para hacer una captura de pantalla, o asigne una tecla del escritorio a este comando: corvella snip</translation>
    </message>
    <message>
        <source>Click the tray icon to take a screenshot.</source>
        <translation>Haga clic en el icono de la bandeja para hacer una captura de pantalla.</translation>
    </message>
    <message>
        <source>Corvella is running</source>
        <translation>Corvella está en ejecución</translation>
    </message>
    <message>
        <source>Corvella has been updated to %1.</source>
        <translation>Corvella se ha actualizado a la versión %1.</translation>
    </message>
    <message>
        <source>Click here to see what is new.</source>
        <translation>Haga clic aquí para ver las novedades.</translation>
    </message>
    <message>
        <source>Hotkey:</source>
        <translation>Atajo:</translation>
    </message>
    <message>
        <source>Some hotkeys couldn&apos;t be registered</source>
        <translation>No se han podido registrar algunos atajos</translation>
    </message>
    <message>
        <source>%1 already exists.
Do you want to replace it?</source>
        <translation>%1 ya existe.
¿Reemplazarlo?</translation>
    </message>
    <message>
        <source>Save Image</source>
        <translation>Guardar imagen</translation>
    </message>
    <message>
        <source>Don&apos;t ask again</source>
        <translation>No volver a preguntar</translation>
    </message>
    <message>
        <source>Image not printed</source>
        <translation>Imagen no impresa</translation>
    </message>
    <message>
        <source>The printer didn&apos;t take the image.</source>
        <translation>La impresora no ha aceptado la imagen.</translation>
    </message>
    <message>
        <source>Saved to:</source>
        <translation>Guardada en:</translation>
    </message>
    <message>
        <source>Image saved</source>
        <translation>Imagen guardada</translation>
    </message>
    <message>
        <source>Can&apos;t write the file:</source>
        <translation>No se puede escribir el archivo:</translation>
    </message>
    <message>
        <source>Images not saved yet</source>
        <translation>Imágenes aún sin guardar</translation>
    </message>
    <message>
        <source>This folder doesn&apos;t answer:</source>
        <translation>Esta carpeta no responde:</translation>
    </message>
    <message>
        <source>Image not saved</source>
        <translation>Imagen no guardada</translation>
    </message>
    <message>
        <source>No image in this file</source>
        <translation>No hay ninguna imagen en este archivo</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>Grupo de imágenes sin cambiar</translation>
    </message>
    <message>
        <source>There is no group &quot;%1&quot;.</source>
        <translation>No hay ningún grupo «%1».</translation>
    </message>
    <message>
        <source>File not found</source>
        <translation>Archivo no encontrado</translation>
    </message>
    <message>
        <source>Command not started</source>
        <translation>Comando no iniciado</translation>
    </message>
    <message>
        <source>There is no program &quot;%1&quot;.</source>
        <translation>No hay ningún programa «%1».</translation>
    </message>
    <message>
        <source>Another Corvella is using those in %1. What you pin now comes back later as a group of its own.</source>
        <translation>Otro Corvella está usando las de %1. Lo que fije ahora volverá más tarde como un grupo propio.</translation>
    </message>
    <message>
        <source>The folder %1 is missing. Its images come back with it at a later start, and what you pin now as a group of its own.</source>
        <translation>Falta la carpeta %1. Sus imágenes volverán con ella en un inicio posterior, y lo que fije ahora, como un grupo propio.</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available</source>
        <translation>Imágenes fijadas no disponibles</translation>
    </message>
    <message>
        <source>Image groups not restored</source>
        <translation>Grupos de imágenes no restaurados</translation>
    </message>
    <message>
        <source>The names of the image groups couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>No se han podido leer los nombres de los grupos de imágenes. Lo que queda de ellos se conserva en %1.</translation>
    </message>
    <message>
        <source>The program is already running.</source>
        <translation>El programa ya está en ejecución.</translation>
    </message>
    <message>
        <source>Let a key of your desktop run this command to take a screenshot: corvella snip</source>
        <translation>Para hacer una captura de pantalla, asigne una tecla del escritorio a este comando: corvella snip</translation>
    </message>
    <message>
        <source>Press %1 to take a screenshot.</source>
        <translation>Pulse %1 para hacer una captura de pantalla.</translation>
    </message>
    <message>
        <source>This command opens the menu: corvella show-tray-menu</source>
        <translation>Este comando abre el menú: corvella show-tray-menu</translation>
    </message>
    <message>
        <source>Not finished</source>
        <translation>Sin terminar</translation>
    </message>
    <message>
        <source>The program ends before this is done:</source>
        <translation>El programa termina antes de completar esto:</translation>
    </message>
    <message>
        <source>No image groups</source>
        <translation>Sin grupos de imágenes</translation>
    </message>
    <message>
        <source>They need &quot;Auto backup&quot; in the preferences.</source>
        <translation>Necesitan «Copia de seguridad automática» en las preferencias.</translation>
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
        <translation>Añadir a los preajustes</translation>
    </message>
    <message>
        <source>Edit presets...</source>
        <translation>Editar preajustes...</translation>
    </message>
</context>
<context>
    <name>DesktopNotices</name>
    <message>
        <source>Click here</source>
        <translation>Haga clic aquí</translation>
    </message>
</context>
<context>
    <name>GlobalShortcutContainer</name>
    <message>
        <source>Snip</source>
        <translation>Capturar</translation>
    </message>
    <message>
        <source>Snip the whole desktop</source>
        <translation>Capturar todo el escritorio</translation>
    </message>
    <message>
        <source>Snip the last area</source>
        <translation>Capturar la última área</translation>
    </message>
    <message>
        <source>Snip the active window</source>
        <translation>Capturar la ventana activa</translation>
    </message>
    <message>
        <source>Snip the active screen</source>
        <translation>Capturar la pantalla activa</translation>
    </message>
    <message>
        <source>Custom snip</source>
        <translation>Captura personalizada</translation>
    </message>
    <message>
        <source>Snip in 3 seconds</source>
        <translation>Capturar en 3 segundos</translation>
    </message>
    <message>
        <source>Snip and copy</source>
        <translation>Capturar y copiar</translation>
    </message>
    <message>
        <source>Snip and save</source>
        <translation>Capturar y guardar</translation>
    </message>
    <message>
        <source>Snip and recognize text</source>
        <translation>Capturar y reconocer el texto</translation>
    </message>
    <message>
        <source>Pick a color</source>
        <translation>Tomar un color</translation>
    </message>
    <message>
        <source>Scan barcodes</source>
        <translation>Escanear códigos de barras</translation>
    </message>
    <message>
        <source>Whiteboard</source>
        <translation>Pizarra</translation>
    </message>
    <message>
        <source>Transparent whiteboard</source>
        <translation>Pizarra transparente</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Pegar</translation>
    </message>
    <message>
        <source>Convert the clipboard to an image</source>
        <translation>Convertir el portapapeles en imagen</translation>
    </message>
    <message>
        <source>Convert the clipboard to plain text</source>
        <translation>Convertir el portapapeles en texto sin formato</translation>
    </message>
    <message>
        <source>Hide/show all images</source>
        <translation>Ocultar/mostrar todas las imágenes</translation>
    </message>
    <message>
        <source>Toggle mouse click-through</source>
        <translation>Activar/desactivar el paso de clics</translation>
    </message>
    <message>
        <source>Cancel mouse click-through</source>
        <translation>Desactivar el paso de clics</translation>
    </message>
    <message>
        <source>Switch to another image group</source>
        <translation>Cambiar a otro grupo de imágenes</translation>
    </message>
    <message>
        <source>Switch to the next image group</source>
        <translation>Cambiar al siguiente grupo de imágenes</translation>
    </message>
    <message>
        <source>Create an image group</source>
        <translation>Crear un grupo de imágenes</translation>
    </message>
    <message>
        <source>Image group manager</source>
        <translation>Gestor de grupos de imágenes</translation>
    </message>
    <message>
        <source>Disable/enable hotkeys</source>
        <translation>Desactivar/activar los atajos</translation>
    </message>
    <message>
        <source>Disable/enable hot corners</source>
        <translation>Desactivar/activar las esquinas activas</translation>
    </message>
    <message>
        <source>Preferences</source>
        <translation>Preferencias</translation>
    </message>
    <message>
        <source>Show the tray menu</source>
        <translation>Mostrar el menú de la bandeja</translation>
    </message>
    <message>
        <source>Lets mouse clicks pass through the image under the pointer, or takes them again when none is there.</source>
        <translation>Deja que los clics atraviesen la imagen bajo el puntero. Si no hay ninguna, las imágenes vuelven a recibir los clics.</translation>
    </message>
    <message>
        <source>Quick save and copy</source>
        <translation>Guardado rápido y copia</translation>
    </message>
</context>
<context>
    <name>GroupManagerDialog</name>
    <message>
        <source>Remove image groups</source>
        <translation>Eliminar grupos de imágenes</translation>
    </message>
    <message>
        <source>Do you want to remove the selected groups with all their images (%1)?</source>
        <translation>¿Eliminar los grupos seleccionados con todas sus imágenes (%1)?</translation>
    </message>
</context>
<context>
    <name>HelpDialog</name>
    <message>
        <source>Help</source>
        <translation>Ayuda</translation>
    </message>
    <message>
        <source>Pages:</source>
        <translation>Páginas:</translation>
    </message>
    <message>
        <source>Getting Started</source>
        <translation>Primeros pasos</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>Atajos de teclado</translation>
    </message>
    <message>
        <source>Command Line Options</source>
        <translation>Opciones de la línea de comandos</translation>
    </message>
    <message>
        <source>Advanced Configs</source>
        <translation>Configuración avanzada</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>Preguntas frecuentes</translation>
    </message>
    <message>
        <source>Troubleshooting</source>
        <translation>Solución de problemas</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>Registro de cambios</translation>
    </message>
    <message>
        <source>Visit online</source>
        <translation>Ver en línea</translation>
    </message>
</context>
<context>
    <name>HotkeyRow</name>
    <message>
        <source>Edit command</source>
        <translation>Editar comando</translation>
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
        <translation>Grupo sin título</translation>
    </message>
    <message>
        <source>The group title should not be empty.</source>
        <translation>El título del grupo no puede estar vacío.</translation>
    </message>
    <message>
        <source>Rename group</source>
        <translation>Renombrar grupo</translation>
    </message>
    <message>
        <source>New title of the group &quot;%1&quot;:</source>
        <translation>Título nuevo del grupo «%1»:</translation>
    </message>
    <message>
        <source>Remove image group</source>
        <translation>Eliminar grupo de imágenes</translation>
    </message>
    <message>
        <source>Do you want to remove the group &quot;%1&quot; with all its images?</source>
        <translation>¿Eliminar el grupo «%1» con todas sus imágenes?</translation>
    </message>
    <message>
        <source>Images not moved</source>
        <translation>Imágenes no movidas</translation>
    </message>
    <message>
        <source>They couldn&apos;t be saved in the other group and stay where they are.</source>
        <translation>No se han podido guardar en el otro grupo y se quedan donde están.</translation>
    </message>
    <message>
        <source>Image group not changed</source>
        <translation>Grupo de imágenes sin cambiar</translation>
    </message>
    <message>
        <source>The images of this group can&apos;t be saved at the moment. They stay on the screen.</source>
        <translation>Las imágenes de este grupo no se pueden guardar en este momento. Se quedan en la pantalla.</translation>
    </message>
    <message>
        <source>Pinned images not restored</source>
        <translation>Imágenes fijadas no restauradas</translation>
    </message>
    <message>
        <source>Some pinned images couldn&apos;t be read. What is left of them is kept in %1.</source>
        <translation>No se han podido leer algunas imágenes fijadas. Lo que queda de ellas se conserva en %1.</translation>
    </message>
    <message>
        <source>Image group not created</source>
        <translation>Grupo de imágenes sin crear</translation>
    </message>
    <message>
        <source>Its folder couldn&apos;t be written to %1.</source>
        <translation>No se ha podido crear su carpeta en %1.</translation>
    </message>
    <message>
        <source>Image group not removed</source>
        <translation>Grupo de imágenes sin eliminar</translation>
    </message>
    <message>
        <source>The disk with its images doesn&apos;t answer.</source>
        <translation>El disco con sus imágenes no responde.</translation>
    </message>
</context>
<context>
    <name>KeybindingModel</name>
    <message>
        <source>Left drag</source>
        <translation>Arrastrar con el botón izquierdo</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>Rueda del ratón</translation>
    </message>
    <message>
        <source>Choose an area</source>
        <translation>Elegir un área</translation>
    </message>
    <message>
        <source>Choose it from its center</source>
        <translation>Trazarla desde el centro</translation>
    </message>
    <message>
        <source>Choose a square</source>
        <translation>Trazar un cuadrado</translation>
    </message>
    <message>
        <source>Detect windows or their elements</source>
        <translation>Detectar las ventanas o sus elementos</translation>
    </message>
    <message>
        <source>Move the pointer by one pixel</source>
        <translation>Mover el puntero un píxel</translation>
    </message>
    <message>
        <source>Choose the screen, then all screens</source>
        <translation>Elegir la pantalla y después todas las pantallas</translation>
    </message>
    <message>
        <source>Choose the area of the last snip</source>
        <translation>Elegir el área de la última captura</translation>
    </message>
    <message>
        <source>With Shift: back to a newer one</source>
        <translation>Con Mayús: volver a un área más reciente</translation>
    </message>
    <message>
        <source>Show an older or newer snip</source>
        <translation>Mostrar una captura anterior o posterior</translation>
    </message>
    <message>
        <source>Show the color in another format</source>
        <translation>Mostrar el color en otro formato</translation>
    </message>
    <message>
        <source>Copy the color under the pointer</source>
        <translation>Copiar el color bajo el puntero</translation>
    </message>
    <message>
        <source>Show or hide guide lines</source>
        <translation>Mostrar u ocultar las líneas guía</translation>
    </message>
    <message>
        <source>Quit snipping</source>
        <translation>Salir de la captura</translation>
    </message>
    <message>
        <source>Change the area</source>
        <translation>Cambiar el área</translation>
    </message>
    <message>
        <source>Move it by one pixel</source>
        <translation>Moverla un píxel</translation>
    </message>
    <message>
        <source>Enlarge it by one pixel</source>
        <translation>Ampliarla un píxel</translation>
    </message>
    <message>
        <source>Shrink it by one pixel</source>
        <translation>Reducirla un píxel</translation>
    </message>
    <message>
        <source>Round its corners</source>
        <translation>Redondear sus esquinas</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>Anotar</translation>
    </message>
    <message>
        <source>Show or hide the toolbar</source>
        <translation>Mostrar u ocultar la barra de herramientas</translation>
    </message>
    <message>
        <source>Choose a tool</source>
        <translation>Elegir una herramienta</translation>
    </message>
    <message>
        <source>Draw thinner or thicker lines</source>
        <translation>Dibujar líneas más finas o más gruesas</translation>
    </message>
    <message>
        <source>Delete what is selected</source>
        <translation>Borrar lo seleccionado</translation>
    </message>
    <message>
        <source>Undo</source>
        <translation>Deshacer</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>Salida</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copiar</translation>
    </message>
    <message>
        <source>Save</source>
        <translation>Guardar</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Guardado rápido</translation>
    </message>
    <message>
        <source>Pin to the screen</source>
        <translation>Fijar en la pantalla</translation>
    </message>
    <message>
        <source>Copy the text in the image</source>
        <translation>Copiar el texto de la imagen</translation>
    </message>
    <message>
        <source>Print</source>
        <translation>Imprimir</translation>
    </message>
    <message>
        <source>Pinned images</source>
        <translation>Imágenes fijadas</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>Zoom</translation>
    </message>
    <message>
        <source>Change the opacity</source>
        <translation>Cambiar la opacidad</translation>
    </message>
    <message>
        <source>Rotate to the left</source>
        <translation>Girar a la izquierda</translation>
    </message>
    <message>
        <source>Rotate to the right</source>
        <translation>Girar a la derecha</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>Voltear horizontalmente</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>Voltear verticalmente</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>Escala de grises</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>Colores invertidos</translation>
    </message>
    <message>
        <source>Select all images</source>
        <translation>Seleccionar todas las imágenes</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Cerrar</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>Descartar</translation>
    </message>
    <message>
        <source>Move the area by one pixel</source>
        <translation>Mover el área un píxel</translation>
    </message>
    <message>
        <source>Change the pen width</source>
        <translation>Cambiar el grosor del trazo</translation>
    </message>
    <message>
        <source>Choose a smaller or larger element</source>
        <translation>Elegir un elemento más pequeño o más grande</translation>
    </message>
    <message>
        <source>Grow or shrink the area</source>
        <translation>Ampliar o reducir el área</translation>
    </message>
    <message>
        <source>Frame the element under the pointer</source>
        <translation>Encuadrar el elemento bajo el puntero</translation>
    </message>
    <message>
        <source>Select the whole screen</source>
        <translation>Seleccionar toda la pantalla</translation>
    </message>
    <message>
        <source>Earlier or later area</source>
        <translation>Área anterior o posterior</translation>
    </message>
    <message>
        <source>Show or hide the captured mouse pointer</source>
        <translation>Mostrar u ocultar el puntero capturado</translation>
    </message>
    <message>
        <source>Take the screenshot again</source>
        <translation>Repetir la captura de pantalla</translation>
    </message>
</context>
<context>
    <name>LicenseDialog</name>
    <message>
        <source>Open source licenses</source>
        <translation>Licencias de código abierto</translation>
    </message>
    <message>
        <source>Open source software used in Corvella:</source>
        <translation>Software de código abierto utilizado en Corvella:</translation>
    </message>
    <message>
        <source>About Qt</source>
        <translation>Acerca de Qt</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>Aceptar</translation>
    </message>
</context>
<context>
    <name>LocalShortcutContainer</name>
    <message>
        <source>The key already runs a command above.</source>
        <translation>La tecla ya ejecuta un comando de más arriba.</translation>
    </message>
</context>
<context>
    <name>MouseActionEdit</name>
    <message>
        <source>None</source>
        <translation>Ninguna</translation>
    </message>
    <message>
        <source>Left click</source>
        <translation>Clic izquierdo</translation>
    </message>
    <message>
        <source>Double click</source>
        <translation>Doble clic</translation>
    </message>
    <message>
        <source>Middle click</source>
        <translation>Clic central</translation>
    </message>
    <message>
        <source>Right click</source>
        <translation>Clic derecho</translation>
    </message>
</context>
<context>
    <name>NamingRulesDialog</name>
    <message>
        <source>the title of the window</source>
        <translation>el título de la ventana</translation>
    </message>
    <message>
        <source>its first 20 characters</source>
        <translation>sus primeros 20 caracteres</translation>
    </message>
    <message>
        <source>an environment variable, such as your login name</source>
        <translation>una variable de entorno, como el nombre de usuario</translation>
    </message>
    <message>
        <source>a dollar sign</source>
        <translation>un signo de dólar</translation>
    </message>
    <message>
        <source>a percent sign</source>
        <translation>un signo de porcentaje</translation>
    </message>
    <message>
        <source>day: 1 to 31</source>
        <translation>día: 1 a 31</translation>
    </message>
    <message>
        <source>day: 01 to 31</source>
        <translation>día: 01 a 31</translation>
    </message>
    <message>
        <source>day of the week: Mon to Sun</source>
        <translation>día de la semana en inglés: Mon a Sun</translation>
    </message>
    <message>
        <source>day of the week: Monday to Sunday</source>
        <translation>día de la semana en inglés: Monday a Sunday</translation>
    </message>
    <message>
        <source>month: 1 to 12</source>
        <translation>mes: 1 a 12</translation>
    </message>
    <message>
        <source>month: 01 to 12</source>
        <translation>mes: 01 a 12</translation>
    </message>
    <message>
        <source>month: Jan to Dec</source>
        <translation>mes en inglés: Jan a Dec</translation>
    </message>
    <message>
        <source>month: January to December</source>
        <translation>mes en inglés: January a December</translation>
    </message>
    <message>
        <source>year: 00 to 99</source>
        <translation>año: 00 a 99</translation>
    </message>
    <message>
        <source>year with four digits</source>
        <translation>año con cuatro cifras</translation>
    </message>
    <message>
        <source>hour: 0 to 23</source>
        <translation>hora: 0 a 23</translation>
    </message>
    <message>
        <source>hour: 00 to 23</source>
        <translation>hora: 00 a 23</translation>
    </message>
    <message>
        <source>minute: 0 to 59</source>
        <translation>minuto: 0 a 59</translation>
    </message>
    <message>
        <source>minute: 00 to 59</source>
        <translation>minuto: 00 a 59</translation>
    </message>
    <message>
        <source>second: 0 to 59</source>
        <translation>segundo: 0 a 59</translation>
    </message>
    <message>
        <source>second: 00 to 59</source>
        <translation>segundo: 00 a 59</translation>
    </message>
    <message>
        <source>thousandth of a second: 0 to 999</source>
        <translation>milésima de segundo: 0 a 999</translation>
    </message>
    <message>
        <source>thousandth of a second: 000 to 999</source>
        <translation>milésima de segundo: 000 a 999</translation>
    </message>
    <message>
        <source>time zone</source>
        <translation>zona horaria</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>Reglas de nombres</translation>
    </message>
    <message>
        <source>The end of a name says which type of file it is: %1</source>
        <translation>El final del nombre determina el tipo de archivo: %1</translation>
    </message>
    <message>
        <source>Examples:</source>
        <translation>Ejemplos:</translation>
    </message>
    <message>
        <source>Between two %1 stands what is different for each picture:</source>
        <translation>Entre dos %1 va lo que cambia en cada imagen:</translation>
    </message>
    <message>
        <source>These signs themselves are written twice:</source>
        <translation>Estos signos se escriben dos veces:</translation>
    </message>
    <message>
        <source>Between two %1 stand the parts of the date and the time:</source>
        <translation>Entre dos %1 van las partes de la fecha y la hora:</translation>
    </message>
</context>
<context>
    <name>OcrWorker</name>
    <message>
        <source>The text recognition broke off.</source>
        <translation>El reconocimiento de texto se ha interrumpido.</translation>
    </message>
    <message>
        <source>Text not recognized</source>
        <translation>Texto no reconocido</translation>
    </message>
    <message>
        <source>No text was found in the image.</source>
        <translation>No se ha encontrado texto en la imagen.</translation>
    </message>
</context>
<context>
    <name>OptionsDialog</name>
    <message>
        <source>Preferences</source>
        <translation>Preferencias</translation>
    </message>
    <message>
        <source>Mouse drag:</source>
        <translation>Arrastrar con el ratón:</translation>
    </message>
    <message>
        <source>* Get the keys from %1</source>
        <translation>* Las claves se obtienen en %1</translation>
    </message>
    <message>
        <source>$yyyy-MM-dd$ stands for the date and %title% for the title of the window.</source>
        <translation>$yyyy-MM-dd$ representa la fecha y %title% el título de la ventana.</translation>
    </message>
    <message>
        <source>Quick save writes the image here without asking.</source>
        <translation>El guardado rápido guarda la imagen aquí sin preguntar.</translation>
    </message>
    <message>
        <source>Copies the text or the path that the image was made from.</source>
        <translation>Copia el texto o la ruta a partir de los que se creó la imagen.</translation>
    </message>
    <message>
        <source>Copy 3C76F4 in place of #3C76F4.</source>
        <translation>Copiar 3C76F4 en lugar de #3C76F4.</translation>
    </message>
    <message>
        <source>Never show lines from the edges of the area to those of the screen.</source>
        <translation>No mostrar nunca líneas entre los bordes del área y los de la pantalla.</translation>
    </message>
    <message>
        <source>Show which keys can be pressed.</source>
        <translation>Mostrar qué teclas se pueden pulsar.</translation>
    </message>
    <message>
        <source>After the oldest area comes the latest again.</source>
        <translation>Después del área más antigua vuelve a aparecer la más reciente.</translation>
    </message>
    <message>
        <source>Also record what was neither saved nor copied.</source>
        <translation>Registrar también lo que no se ha guardado ni copiado.</translation>
    </message>
    <message>
        <source>The mouse wheel changes neither the selected window nor the width of pens.</source>
        <translation>La rueda del ratón no cambia ni la ventana seleccionada ni el grosor del trazo.</translation>
    </message>
    <message>
        <source>Dictionaries press Ctrl + C to read the selected text.</source>
        <translation>Los diccionarios pulsan Ctrl + C para leer el texto seleccionado.</translation>
    </message>
    <message>
        <source>Image windows stay when you switch to another desktop.</source>
        <translation>Las ventanas de imagen permanecen al cambiar de escritorio.</translation>
    </message>
    <message>
        <source>The longer side of an image window, in pixels.</source>
        <translation>El lado más largo de una ventana de imagen, en píxeles.</translation>
    </message>
    <message>
        <source>How long the pointer must stay in the corner.</source>
        <translation>Tiempo que el puntero debe permanecer en la esquina.</translation>
    </message>
    <message>
        <source>How often the position of the pointer is checked.</source>
        <translation>Frecuencia con la que se comprueba la posición del puntero.</translation>
    </message>
    <message>
        <source>Hours between two checks.</source>
        <translation>Horas entre dos comprobaciones.</translation>
    </message>
    <message>
        <source>Range: %1</source>
        <translation>Intervalo: %1</translation>
    </message>
    <message>
        <source>Copyright © %1 %2</source>
        <translation>Copyright © %1 %2</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Ayuda</translation>
    </message>
    <message>
        <source>Website</source>
        <translation>Sitio web</translation>
    </message>
    <message>
        <source>Problems and ideas</source>
        <translation>Problemas e ideas</translation>
    </message>
    <message>
        <source>More</source>
        <translation>Más</translation>
    </message>
    <message>
        <source>Changelog</source>
        <translation>Registro de cambios</translation>
    </message>
    <message>
        <source>FAQ</source>
        <translation>Preguntas frecuentes</translation>
    </message>
    <message>
        <source>Contact</source>
        <translation>Contacto</translation>
    </message>
    <message>
        <source>Translators</source>
        <translation>Traductores</translation>
    </message>
    <message>
        <source>Made with</source>
        <translation>Hecho con</translation>
    </message>
    <message>
        <source>None</source>
        <translation>Ninguna</translation>
    </message>
    <message>
        <source>Mouse wheel</source>
        <translation>Rueda</translation>
    </message>
    <message>
        <source>Right button drag</source>
        <translation>Arrastrar con el botón derecho</translation>
    </message>
    <message>
        <source>Note: you are going to switch to another configuration file. The settings in it be applied and all your current settings will be overridden.

Besides, you should not delete the default configuration file after this operation, because it records where to find your new configuration file.

Are you sure you want to switch to another configuration file?</source>
        <translation>Nota: se va a cambiar a otro archivo de configuración. Se aplicarán sus ajustes, que sustituirán a todos los actuales.

Además, después no se debe borrar el archivo de configuración predeterminado, porque en él consta dónde está el archivo de configuración nuevo.

¿Cambiar a otro archivo de configuración?</translation>
    </message>
    <message>
        <source>Another configuration file</source>
        <translation>Otro archivo de configuración</translation>
    </message>
    <message>
        <source>This isn&apos;t a configuration file. It was left as it is.</source>
        <translation>No es un archivo de configuración. Se ha dejado como estaba.</translation>
    </message>
    <message>
        <source>The new place couldn&apos;t be noted in %1. The next start will use the former file again.</source>
        <translation>No se ha podido anotar la nueva ubicación en %1. En el próximo inicio se volverá a usar el archivo anterior.</translation>
    </message>
    <message>
        <source>Off</source>
        <translation>Desactivado</translation>
    </message>
    <message>
        <source>Pin</source>
        <translation>Fijar</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copiar</translation>
    </message>
    <message>
        <source>Copy and pin</source>
        <translation>Copiar y fijar</translation>
    </message>
    <message>
        <source>Annotate</source>
        <translation>Anotar</translation>
    </message>
    <message>
        <source>The toolbar for snipping</source>
        <translation>La barra de herramientas de captura</translation>
    </message>
    <message>
        <source>The toolbars of all images</source>
        <translation>Las barras de herramientas de todas las imágenes</translation>
    </message>
    <message>
        <source>The palette is on the clipboard.</source>
        <translation>La paleta está en el portapapeles.</translation>
    </message>
    <message>
        <source>There is no palette on the clipboard.</source>
        <translation>No hay ninguna paleta en el portapapeles.</translation>
    </message>
    <message>
        <source>The palette is imported.</source>
        <translation>Se ha importado la paleta.</translation>
    </message>
    <message>
        <source>Automatic</source>
        <translation>Automático</translation>
    </message>
    <message>
        <source>Chinese and English</source>
        <translation>Chino e inglés</translation>
    </message>
    <message>
        <source>Chinese</source>
        <translation>Chino</translation>
    </message>
    <message>
        <source>Chinese, rare characters</source>
        <translation>Chino, caracteres poco comunes</translation>
    </message>
    <message>
        <source>Chinese, simplified</source>
        <translation>Chino simplificado</translation>
    </message>
    <message>
        <source>Chinese, traditional</source>
        <translation>Chino tradicional</translation>
    </message>
    <message>
        <source>English</source>
        <translation>Inglés</translation>
    </message>
    <message>
        <source>Arabic</source>
        <translation>Árabe</translation>
    </message>
    <message>
        <source>Bulgarian</source>
        <translation>Búlgaro</translation>
    </message>
    <message>
        <source>Czech</source>
        <translation>Checo</translation>
    </message>
    <message>
        <source>Danish</source>
        <translation>Danés</translation>
    </message>
    <message>
        <source>Dutch</source>
        <translation>Neerlandés</translation>
    </message>
    <message>
        <source>Finnish</source>
        <translation>Finés</translation>
    </message>
    <message>
        <source>French</source>
        <translation>Francés</translation>
    </message>
    <message>
        <source>German</source>
        <translation>Alemán</translation>
    </message>
    <message>
        <source>Greek</source>
        <translation>Griego</translation>
    </message>
    <message>
        <source>Hindi</source>
        <translation>Hindi</translation>
    </message>
    <message>
        <source>Croatian</source>
        <translation>Croata</translation>
    </message>
    <message>
        <source>Hungarian</source>
        <translation>Húngaro</translation>
    </message>
    <message>
        <source>Indonesian</source>
        <translation>Indonesio</translation>
    </message>
    <message>
        <source>Italian</source>
        <translation>Italiano</translation>
    </message>
    <message>
        <source>Japanese</source>
        <translation>Japonés</translation>
    </message>
    <message>
        <source>Korean</source>
        <translation>Coreano</translation>
    </message>
    <message>
        <source>Malay</source>
        <translation>Malayo</translation>
    </message>
    <message>
        <source>Norwegian</source>
        <translation>Noruego</translation>
    </message>
    <message>
        <source>Polish</source>
        <translation>Polaco</translation>
    </message>
    <message>
        <source>Portuguese</source>
        <translation>Portugués</translation>
    </message>
    <message>
        <source>Romanian</source>
        <translation>Rumano</translation>
    </message>
    <message>
        <source>Russian</source>
        <translation>Ruso</translation>
    </message>
    <message>
        <source>Slovenian</source>
        <translation>Esloveno</translation>
    </message>
    <message>
        <source>Spanish</source>
        <translation>Español</translation>
    </message>
    <message>
        <source>Swedish</source>
        <translation>Sueco</translation>
    </message>
    <message>
        <source>Thai</source>
        <translation>Tailandés</translation>
    </message>
    <message>
        <source>Turkish</source>
        <translation>Turco</translation>
    </message>
    <message>
        <source>Ukrainian</source>
        <translation>Ucraniano</translation>
    </message>
    <message>
        <source>Vietnamese</source>
        <translation>Vietnamita</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>Transparente</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>Transparente, pero recibe los clics</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>Cuadros oscuros</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>Cuadros claros</translation>
    </message>
    <message>
        <source>Custom color</source>
        <translation>Color personalizado</translation>
    </message>
    <message>
        <source>Close the image</source>
        <translation>Cerrar la imagen</translation>
    </message>
    <message>
        <source>Destroy the image</source>
        <translation>Descartar la imagen</translation>
    </message>
    <message>
        <source>Choose the background color</source>
        <translation>Elegir el color de fondo</translation>
    </message>
    <message>
        <source>Corvella pins texts as images.</source>
        <translation>Corvella fija textos como imágenes.</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>Rectángulo/Elipse</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>Línea/Flecha</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Lápiz</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Resaltador</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>Mosaico/Desenfoque</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texto</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Número</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupa</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Goma</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>Copiar al portapapeles</translation>
    </message>
    <message>
        <source>Pin to screen</source>
        <translation>Fijar en la pantalla</translation>
    </message>
    <message>
        <source>Save to file</source>
        <translation>Guardar como archivo</translation>
    </message>
    <message>
        <source>Quick save</source>
        <translation>Guardado rápido</translation>
    </message>
    <message>
        <source>No proxy</source>
        <translation>Sin proxy</translation>
    </message>
    <message>
        <source>System proxy</source>
        <translation>Proxy del sistema</translation>
    </message>
    <message>
        <source>Checking for updates...</source>
        <translation>Buscando actualizaciones...</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Buscar actualizaciones</translation>
    </message>
    <message>
        <source>Trace</source>
        <translation>Traza</translation>
    </message>
    <message>
        <source>Debug</source>
        <translation>Depuración</translation>
    </message>
    <message>
        <source>Info</source>
        <translation>Información</translation>
    </message>
    <message>
        <source>Warnings</source>
        <translation>Advertencias</translation>
    </message>
    <message>
        <source>Errors</source>
        <translation>Errores</translation>
    </message>
    <message>
        <source>Critical errors</source>
        <translation>Errores críticos</translation>
    </message>
    <message>
        <source>There is no log file.</source>
        <translation>No hay ningún archivo de registro.</translation>
    </message>
    <message>
        <source>%1:</source>
        <translation>%1:</translation>
    </message>
    <message>
        <source>Standard</source>
        <translation>Estándar</translation>
    </message>
    <message>
        <source>Standard with positions</source>
        <translation>Estándar con posiciones</translation>
    </message>
    <message>
        <source>High accuracy</source>
        <translation>Alta precisión</translation>
    </message>
    <message>
        <source>High accuracy with positions</source>
        <translation>Alta precisión con posiciones</translation>
    </message>
    <message>
        <source>None</source>
        <comment>color values</comment>
        <translation>Ninguno</translation>
    </message>
</context>
<context>
    <name>PaintBar</name>
    <message>
        <source>Custom Color</source>
        <translation>Color personalizado</translation>
    </message>
    <message>
        <source>Drag to draw a line, or click from point to point to draw a polyline.
Press Tab to switch between lines and arrows.</source>
        <translation>Arrastre para dibujar una línea o haga clic de punto en punto para dibujar una polilínea.
Pulse Tab para alternar entre líneas y flechas.</translation>
    </message>
    <message>
        <source>Click to switch the effect. Turn the wheel to change its strength.</source>
        <translation>Haga clic para cambiar de efecto. Gire la rueda para cambiar su intensidad.</translation>
    </message>
    <message>
        <source>Redo</source>
        <translation>Rehacer</translation>
    </message>
    <message>
        <source>Rectangle/Ellipse</source>
        <translation>Rectángulo/Elipse</translation>
    </message>
    <message>
        <source>Line/Arrow</source>
        <translation>Línea/Flecha</translation>
    </message>
    <message>
        <source>Pencil</source>
        <translation>Lápiz</translation>
    </message>
    <message>
        <source>Highlighter</source>
        <translation>Resaltador</translation>
    </message>
    <message>
        <source>Mosaic/Blur</source>
        <translation>Mosaico/Desenfoque</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texto</translation>
    </message>
    <message>
        <source>Number</source>
        <translation>Número</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupa</translation>
    </message>
    <message>
        <source>Eraser</source>
        <translation>Goma</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>Reconocer texto</translation>
    </message>
    <message>
        <source>Bold</source>
        <translation>Negrita</translation>
    </message>
    <message>
        <source>Italic</source>
        <translation>Cursiva</translation>
    </message>
    <message>
        <source>Outline</source>
        <translation>Contorno</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Fondo</translation>
    </message>
    <message>
        <source>Magnify without annotations</source>
        <translation>Ampliar sin anotaciones</translation>
    </message>
    <message>
        <source>Switch between line and arrow</source>
        <translation>Alternar entre línea y flecha</translation>
    </message>
    <message>
        <source>Radius:</source>
        <translation>Radio:</translation>
    </message>
    <message>
        <source>Opacity:</source>
        <translation>Opacidad:</translation>
    </message>
    <message>
        <source>Width:</source>
        <translation>Grosor:</translation>
    </message>
    <message>
        <source>Outline Color</source>
        <translation>Color del contorno</translation>
    </message>
    <message>
        <source>Background Color</source>
        <translation>Color de fondo</translation>
    </message>
    <message>
        <source>Fill</source>
        <translation>Relleno</translation>
    </message>
    <message>
        <source>Filled rectangle</source>
        <translation>Rectángulo relleno</translation>
    </message>
    <message>
        <source>Click to switch between mosaic and blur, turn the wheel to change the strength</source>
        <translation>Haga clic para alternar entre mosaico y desenfoque; gire la rueda para cambiar la intensidad</translation>
    </message>
    <message>
        <source>Click to switch between smooth and sharp pixels, turn the wheel to change the zoom</source>
        <translation>Haga clic para alternar entre píxeles suaves y nítidos; gire la rueda para cambiar el zoom</translation>
    </message>
    <message>
        <source>Turn the wheel over a pen to change its width.</source>
        <translation>Gire la rueda sobre un trazo para cambiar su grosor.</translation>
    </message>
    <message>
        <source>Shadow Color</source>
        <translation>Color de la sombra</translation>
    </message>
    <message>
        <source>Border Color</source>
        <translation>Color del borde</translation>
    </message>
</context>
<context>
    <name>PaintView</name>
    <message>
        <source>Image not pinned</source>
        <translation>Imagen no fijada</translation>
    </message>
    <message>
        <source>Pinned images aren&apos;t available yet.</source>
        <translation>Las imágenes fijadas aún no están disponibles.</translation>
    </message>
</context>
<context>
    <name>Paster</name>
    <message>
        <source>Background color</source>
        <translation>Color de fondo</translation>
    </message>
    <message>
        <source>Destroy images</source>
        <translation>Descartar imágenes</translation>
    </message>
    <message>
        <source>Close images</source>
        <translation>Cerrar imágenes</translation>
    </message>
    <message>
        <source>Destroy the %1 selected images? They can&apos;t be brought back.</source>
        <translation>¿Descartar las %1 imágenes seleccionadas? No se podrán recuperar.</translation>
    </message>
    <message>
        <source>Close the %1 selected images?</source>
        <translation>¿Cerrar las %1 imágenes seleccionadas?</translation>
    </message>
    <message>
        <source>Ctrl+W closes the image</source>
        <translation>Ctrl+W cierra la imagen</translation>
    </message>
    <message>
        <source>Clicks go through the image</source>
        <translation>Los clics atraviesan la imagen</translation>
    </message>
    <message>
        <source>The image takes clicks again</source>
        <translation>La imagen vuelve a recibir los clics</translation>
    </message>
    <message>
        <source>Playing</source>
        <translation>Reproducción</translation>
    </message>
    <message>
        <source>Paused</source>
        <translation>En pausa</translation>
    </message>
    <message>
        <source>Speed: %1×</source>
        <translation>Velocidad: %1×</translation>
    </message>
    <message>
        <source>Color of the image</source>
        <translation>Color de la imagen</translation>
    </message>
    <message>
        <source>Images (%1)</source>
        <translation>Imágenes (%1)</translation>
    </message>
    <message>
        <source>All files (*)</source>
        <translation>Todos los archivos (*)</translation>
    </message>
    <message>
        <source>Replace image</source>
        <translation>Reemplazar la imagen</translation>
    </message>
    <message>
        <source>A double click closes an image. This one stays until the next double click.</source>
        <translation>Un doble clic cierra una imagen. Esta se queda hasta el próximo doble clic.</translation>
    </message>
    <message>
        <source>Zoom: %1 %</source>
        <translation>Zoom: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Opacity: %1 %</source>
        <translation>Opacidad: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Speed: %1 %</source>
        <translation>Velocidad: %1&#xa0;%</translation>
    </message>
    <message>
        <source>Put the tool away</source>
        <translation>Soltar la herramienta</translation>
    </message>
    <message>
        <source>Show the whole image</source>
        <translation>Mostrar la imagen completa</translation>
    </message>
    <message>
        <source>Turn the thumbnail into an image</source>
        <translation>Convertir la miniatura en imagen</translation>
    </message>
    <message>
        <source>Pause</source>
        <translation>Pausar</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>Reproducir</translation>
    </message>
    <message>
        <source>Previous frame</source>
        <translation>Fotograma anterior</translation>
    </message>
    <message>
        <source>Next frame</source>
        <translation>Fotograma siguiente</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copiar</translation>
    </message>
    <message>
        <source>Copy at 100 %</source>
        <translation>Copiar al 100&#xa0;%</translation>
    </message>
    <message>
        <source>Save as...</source>
        <translation>Guardar como...</translation>
    </message>
    <message>
        <source>Save at 100 % as...</source>
        <translation>Guardar al 100&#xa0;% como...</translation>
    </message>
    <message>
        <source>Export the selected images...</source>
        <translation>Exportar las imágenes seleccionadas...</translation>
    </message>
    <message>
        <source>Output options</source>
        <translation>Opciones de salida</translation>
    </message>
    <message>
        <source>Copy the text on the image</source>
        <translation>Copiar el texto puesto sobre la imagen</translation>
    </message>
    <message>
        <source>Recognize text</source>
        <translation>Reconocer texto</translation>
    </message>
    <message>
        <source>Copy path</source>
        <translation>Copiar ruta</translation>
    </message>
    <message>
        <source>Copy text</source>
        <translation>Copiar texto</translation>
    </message>
    <message>
        <source>Copy HTML</source>
        <translation>Copiar HTML</translation>
    </message>
    <message>
        <source>Change the color...</source>
        <translation>Cambiar el color...</translation>
    </message>
    <message>
        <source>Copy %1: %2</source>
        <translation>Copiar %1: %2</translation>
    </message>
    <message>
        <source>Annotation toolbar</source>
        <translation>Barra de anotación</translation>
    </message>
    <message>
        <source>Show annotations</source>
        <translation>Mostrar anotaciones</translation>
    </message>
    <message>
        <source>Ignore the text&apos;s format</source>
        <translation>Ignorar el formato del texto</translation>
    </message>
    <message>
        <source>Shadow</source>
        <translation>Sombra</translation>
    </message>
    <message>
        <source>Always on top</source>
        <translation>Siempre encima</translation>
    </message>
    <message>
        <source>Hide all others</source>
        <translation>Ocultar todas las demás</translation>
    </message>
    <message>
        <source>Show the others again</source>
        <translation>Volver a mostrar las demás</translation>
    </message>
    <message>
        <source>Select all</source>
        <translation>Seleccionar todas</translation>
    </message>
    <message>
        <source>Zoom</source>
        <translation>Zoom</translation>
    </message>
    <message>
        <source>Other size...</source>
        <translation>Otro tamaño...</translation>
    </message>
    <message>
        <source>Now %1</source>
        <translation>Actual: %1</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>Escalado suave</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Fondo</translation>
    </message>
    <message>
        <source>Transparent</source>
        <translation>Transparente</translation>
    </message>
    <message>
        <source>Transparent, but takes clicks</source>
        <translation>Transparente, pero recibe los clics</translation>
    </message>
    <message>
        <source>Dark checkerboard</source>
        <translation>Cuadros oscuros</translation>
    </message>
    <message>
        <source>Light checkerboard</source>
        <translation>Cuadros claros</translation>
    </message>
    <message>
        <source>Custom color...</source>
        <translation>Color personalizado...</translation>
    </message>
    <message>
        <source>Image</source>
        <translation>Imagen</translation>
    </message>
    <message>
        <source>Rotate left</source>
        <translation>Girar a la izquierda</translation>
    </message>
    <message>
        <source>Rotate right</source>
        <translation>Girar a la derecha</translation>
    </message>
    <message>
        <source>Mirror horizontally</source>
        <translation>Voltear horizontalmente</translation>
    </message>
    <message>
        <source>Mirror vertically</source>
        <translation>Voltear verticalmente</translation>
    </message>
    <message>
        <source>Grayscale</source>
        <translation>Escala de grises</translation>
    </message>
    <message>
        <source>Inverted colors</source>
        <translation>Colores invertidos</translation>
    </message>
    <message>
        <source>Replace by the clipboard</source>
        <translation>Reemplazar por el portapapeles</translation>
    </message>
    <message>
        <source>Replace by a file...</source>
        <translation>Reemplazar por un archivo...</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>Mostrar en la carpeta</translation>
    </message>
    <message>
        <source>Move to group</source>
        <translation>Mover al grupo</translation>
    </message>
    <message>
        <source>New group...</source>
        <translation>Grupo nuevo...</translation>
    </message>
    <message>
        <source>Desktop</source>
        <translation>Escritorio</translation>
    </message>
    <message>
        <source>All desktops</source>
        <translation>Todos los escritorios</translation>
    </message>
    <message>
        <source>This desktop</source>
        <translation>Este escritorio</translation>
    </message>
    <message>
        <source>Desktop %1</source>
        <translation>Escritorio %1</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Cerrar</translation>
    </message>
    <message>
        <source>Destroy</source>
        <translation>Descartar</translation>
    </message>
    <message>
        <source>yes</source>
        <translation>sí</translation>
    </message>
    <message>
        <source>no</source>
        <translation>no</translation>
    </message>
    <message>
        <source>Group</source>
        <translation>Grupo</translation>
    </message>
    <message>
        <source>Speed</source>
        <translation>Velocidad</translation>
    </message>
    <message>
        <source>Opacity</source>
        <translation>Opacidad</translation>
    </message>
    <message>
        <source>Rotation</source>
        <translation>Rotación</translation>
    </message>
    <message>
        <source>Mirrored horizontally</source>
        <translation>Volteada horizontalmente</translation>
    </message>
    <message>
        <source>Mirrored vertically</source>
        <translation>Volteada verticalmente</translation>
    </message>
    <message>
        <source>Inverted</source>
        <translation>Colores invertidos</translation>
    </message>
    <message>
        <source>%1: %2</source>
        <translation>%1: %2</translation>
    </message>
    <message>
        <source>Close the %1 selected images? Of these, %2 can be brought back.</source>
        <translation>¿Cerrar las %1 imágenes seleccionadas? De ellas se pueden recuperar %2.</translation>
    </message>
</context>
<context>
    <name>PinStore</name>
    <message>
        <source>Pinned images not saved</source>
        <translation>Imágenes fijadas no guardadas</translation>
    </message>
    <message>
        <source>The state of the pinned images couldn&apos;t be written to the disk. Saving it is tried again.</source>
        <translation>No se ha podido escribir en el disco el estado de las imágenes fijadas. Se volverá a intentar.</translation>
    </message>
    <message>
        <source>Saving the pinned images</source>
        <translation>Guardar las imágenes fijadas</translation>
    </message>
</context>
<context>
    <name>PinnedWindows</name>
    <message>
        <source>The file holds no image that can be read, or one that is too large:</source>
        <translation>El archivo no contiene ninguna imagen legible, o esta es demasiado grande:</translation>
    </message>
    <message>
        <source>Image not pinned</source>
        <translation>Imagen no fijada</translation>
    </message>
    <message>
        <source>Pin images</source>
        <translation>Fijar imágenes</translation>
    </message>
    <message numerus="yes">
        <source>Do you want to pin %n images?</source>
        <translation>
            <numerusform>¿Fijar %n imagen?</numerusform>
            <numerusform>¿Fijar %n imágenes?</numerusform>
        </translation>
    </message>
    <message>
        <source>All images take clicks again</source>
        <translation>Todas las imágenes vuelven a recibir los clics</translation>
    </message>
    <message>
        <source>The disk with the file doesn&apos;t answer:</source>
        <translation>El disco que contiene el archivo no responde:</translation>
    </message>
</context>
<context>
    <name>PixelUnitButton</name>
    <message>
        <source>Pixels (px)</source>
        <translation>Píxeles (px)</translation>
    </message>
    <message>
        <source>Device-independent pixels (dip)</source>
        <translation>Píxeles independientes del dispositivo (dip)</translation>
    </message>
</context>
<context>
    <name>PlusMinusButton</name>
    <message>
        <source>Corner radius: scroll the mouse wheel to change it</source>
        <translation>Radio de las esquinas: gire la rueda del ratón para cambiarlo</translation>
    </message>
</context>
<context>
    <name>QKeySequenceEdit</name>
    <message>
        <source>Press shortcut</source>
        <translation>Pulse el atajo</translation>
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
        <translation>Mayús</translation>
    </message>
    <message>
        <source>Alt</source>
        <translation>Alt</translation>
    </message>
    <message>
        <source>Space</source>
        <translation>Espacio</translation>
    </message>
    <message>
        <source>Del</source>
        <translation>Supr</translation>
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
        <translation>Esquinas redondeadas (%1)</translation>
    </message>
    <message>
        <source>on</source>
        <translation>activadas</translation>
    </message>
    <message>
        <source>off</source>
        <translation>desactivadas</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber</name>
    <message>
        <source>The desktop refuses screenshots</source>
        <translation>El escritorio rechaza las capturas de pantalla</translation>
    </message>
    <message>
        <source>It was told so once and doesn&apos;t ask again. Click here to be asked at the next capture.</source>
        <translation>Se denegó el acceso una vez y ya no se vuelve a preguntar. Haga clic aquí para que se le pregunte en la próxima captura.</translation>
    </message>
    <message>
        <source>The desktop provides no screenshots</source>
        <translation>El escritorio no proporciona capturas de pantalla</translation>
    </message>
    <message>
        <source>Install its part of xdg-desktop-portal and log in again. sway needs xdg-desktop-portal-wlr, xdg-desktop-portal-gtk and grim.</source>
        <translation>Instale su parte de xdg-desktop-portal y vuelva a iniciar sesión. sway necesita xdg-desktop-portal-wlr, xdg-desktop-portal-gtk y grim.</translation>
    </message>
    <message>
        <source>The desktop didn&apos;t answer.</source>
        <translation>El escritorio no ha respondido.</translation>
    </message>
</context>
<context>
    <name>ScreenGrabber_x11</name>
    <message>
        <source>The X server hides the screen from programs that it doesn&apos;t trust. With ssh use -Y, not -X.</source>
        <translation>El servidor X oculta la pantalla a los programas en los que no confía. Con ssh use -Y en lugar de -X.</translation>
    </message>
</context>
<context>
    <name>SettingBinder</name>
    <message>
        <source>Choose a folder</source>
        <translation>Elegir una carpeta</translation>
    </message>
    <message>
        <source>Choose a file</source>
        <translation>Elegir un archivo</translation>
    </message>
    <message>
        <source>Choose a color</source>
        <translation>Elegir un color</translation>
    </message>
    <message>
        <source>Choose a font</source>
        <translation>Elegir un tipo de letra</translation>
    </message>
    <message>
        <source>Sound files (*.wav)</source>
        <translation>Archivos de sonido (*.wav)</translation>
    </message>
</context>
<context>
    <name>Settings</name>
    <message>
        <source>Settings can&apos;t be saved</source>
        <translation>No se pueden guardar los ajustes</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be written. Changes will be lost when the program ends.</source>
        <translation>No se puede escribir el archivo de ajustes. Los cambios se perderán al cerrar el programa.</translation>
    </message>
    <message>
        <source>The settings file can&apos;t be read. Until it can, the built-in settings apply and changes are lost when the program ends.</source>
        <translation>No se puede leer el archivo de ajustes. Mientras sea así, se aplican los ajustes predeterminados y los cambios se pierden al cerrar el programa.</translation>
    </message>
</context>
<context>
    <name>ShortcutEdit</name>
    <message>
        <source>The shortcut is switched off at the moment.</source>
        <translation>El atajo está desactivado en este momento.</translation>
    </message>
    <message>
        <source>The shortcut is too simple and would not be registered.</source>
        <translation>El atajo es demasiado simple y no se registraría.</translation>
    </message>
    <message>
        <source>The shortcut is already in use.</source>
        <translation>El atajo ya está en uso.</translation>
    </message>
    <message>
        <source>The shortcut has already been registered by another program.</source>
        <translation>Otro programa ya ha registrado el atajo.</translation>
    </message>
    <message>
        <source>The shortcut cannot be recognized.</source>
        <translation>No se reconoce el atajo.</translation>
    </message>
</context>
<context>
    <name>SizePresetsDialog</name>
    <message>
        <source>Edit presets</source>
        <translation>Editar preajustes</translation>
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
        <translation>Formato:
• Para un tamaño: ancho alto
• Para un área: izquierda arriba ancho alto

• Se puede dar nombre al preajuste añadiéndolo al final de la línea
• Se puede usar «---» como separador

Ejemplos:
500 500
200 200 100 100
---
1280 720 720p
200 50 20 20 icono</translation>
    </message>
</context>
<context>
    <name>SnipOutput</name>
    <message>
        <source>Click here to open the snip again.</source>
        <translation>Haga clic aquí para volver a abrir la captura.</translation>
    </message>
</context>
<context>
    <name>Snipper</name>
    <message>
        <source>Quit snipping</source>
        <translation>Salir de la captura</translation>
    </message>
    <message>
        <source>Do you want to quit snipping?</source>
        <translation>¿Salir de la captura?</translation>
    </message>
    <message>
        <source>&amp;Don&apos;t ask again</source>
        <translation>&amp;No volver a preguntar</translation>
    </message>
    <message>
        <source>Size of the area</source>
        <translation>Tamaño del área</translation>
    </message>
    <message>
        <source>Error: cannot detect display device. Please restart Corvella.</source>
        <translation>Error: no se detecta ningún dispositivo de visualización. Reinicie Corvella.</translation>
    </message>
    <message>
        <source>No snip was taken</source>
        <translation>No se ha hecho ninguna captura</translation>
    </message>
    <message>
        <source>Another capture is open.</source>
        <translation>Hay otra captura abierta.</translation>
    </message>
    <message>
        <source>No QR code / barcode detected.</source>
        <translation>No se ha detectado ningún código QR ni de barras.</translation>
    </message>
    <message>
        <source>QR code / barcode scan result</source>
        <translation>Resultado del escaneo (código QR o de barras)</translation>
    </message>
    <message>
        <source>Press Esc twice quickly to leave the whiteboard.</source>
        <translation>Pulse Esc dos veces seguidas para salir de la pizarra.</translation>
    </message>
    <message>
        <source>The last area is on none of the screens.</source>
        <translation>La última área no está en ninguna de las pantallas.</translation>
    </message>
    <message>
        <source>A file dialog is open.</source>
        <translation>Hay un diálogo de archivos abierto.</translation>
    </message>
</context>
<context>
    <name>TesseractOcr</name>
    <message>
        <source>The program tesseract failed.</source>
        <translation>El programa tesseract ha fallado.</translation>
    </message>
    <message>
        <source>Install the package tesseract-ocr, or choose a web service in the preferences and enter your keys for it.</source>
        <translation>Instale el paquete tesseract-ocr, o elija un servicio web en las preferencias e introduzca sus claves.</translation>
    </message>
</context>
<context>
    <name>TrayMenu</name>
    <message>
        <source>Preferences</source>
        <translation>Preferencias</translation>
    </message>
    <message>
        <source>Help</source>
        <translation>Ayuda</translation>
    </message>
    <message>
        <source>Restart</source>
        <translation>Reiniciar</translation>
    </message>
    <message>
        <source>Exit</source>
        <translation>Salir</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>Capturar</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Pegar</translation>
    </message>
    <message>
        <source>Disable hotkeys</source>
        <translation>Desactivar los atajos</translation>
    </message>
    <message>
        <source>Move off-screen images back (%1)</source>
        <translation>Recuperar las imágenes de fuera de la pantalla (%1)</translation>
    </message>
    <message>
        <source>Hide images</source>
        <translation>Ocultar las imágenes</translation>
    </message>
    <message>
        <source>Show images</source>
        <translation>Mostrar las imágenes</translation>
    </message>
    <message>
        <source>Remove empty groups</source>
        <translation>Eliminar los grupos vacíos</translation>
    </message>
    <message>
        <source>New group</source>
        <translation>Grupo nuevo</translation>
    </message>
    <message>
        <source>Group manager</source>
        <translation>Gestor de grupos</translation>
    </message>
    <message>
        <source>Image groups</source>
        <translation>Grupos de imágenes</translation>
    </message>
    <message>
        <source>Rename</source>
        <translation>Renombrar</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Eliminar</translation>
    </message>
    <message>
        <source>Open config file</source>
        <translation>Abrir el archivo de configuración</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>Abrir el archivo de registro</translation>
    </message>
    <message>
        <source>Flush log</source>
        <translation>Escribir el registro en el disco</translation>
    </message>
    <message>
        <source>Developer</source>
        <translation>Desarrollador</translation>
    </message>
    <message>
        <source>New version available</source>
        <translation>Nueva versión disponible</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Buscar actualizaciones</translation>
    </message>
    <message>
        <source>Checking for updates</source>
        <translation>Buscando actualizaciones</translation>
    </message>
    <message>
        <source>Clear snip history</source>
        <translation>Borrar el historial de capturas</translation>
    </message>
</context>
<context>
    <name>UpdateChecker</name>
    <message>
        <source>The list of updates is damaged in line %1.</source>
        <translation>La lista de actualizaciones está dañada en la línea %1.</translation>
    </message>
    <message>
        <source>Can&apos;t unpack the update: %1 (error %2)</source>
        <translation>No se puede descomprimir la actualización: %1 (error %2)</translation>
    </message>
    <message>
        <source>The update has been unpacked.</source>
        <translation>Se ha descomprimido la actualización.</translation>
    </message>
    <message>
        <source>Can&apos;t look for updates: %1</source>
        <translation>No se pueden buscar actualizaciones: %1</translation>
    </message>
    <message>
        <source>The download failed: %1</source>
        <translation>La descarga ha fallado: %1</translation>
    </message>
    <message>
        <source>Downloading the update...</source>
        <translation>Descargando la actualización...</translation>
    </message>
    <message>
        <source>the connection was lost.</source>
        <translation>se ha perdido la conexión.</translation>
    </message>
    <message>
        <source>the server answered with error %1.</source>
        <translation>el servidor ha respondido con el error %1.</translation>
    </message>
    <message>
        <source>the file isn&apos;t the one that was announced.</source>
        <translation>el archivo no es el que se había anunciado.</translation>
    </message>
    <message>
        <source>it can&apos;t be saved in %1. Is the disk full?</source>
        <translation>no se puede guardar en %1. ¿Está lleno el disco?</translation>
    </message>
    <message>
        <source>Saved as %1</source>
        <translation>Guardada como %1</translation>
    </message>
    <message>
        <source>The update has been downloaded and can be installed now.</source>
        <translation>La actualización se ha descargado y ya se puede instalar.</translation>
    </message>
    <message>
        <source>Close</source>
        <translation>Cerrar</translation>
    </message>
    <message>
        <source>Show in folder</source>
        <translation>Mostrar en la carpeta</translation>
    </message>
    <message>
        <source>The update couldn&apos;t be downloaded.</source>
        <translation>No se ha podido descargar la actualización.</translation>
    </message>
    <message>
        <source>Please try again later.</source>
        <translation>Vuelva a intentarlo más tarde.</translation>
    </message>
    <message>
        <source>The package has been removed.</source>
        <translation>Se ha eliminado el paquete.</translation>
    </message>
    <message>
        <source>The package can&apos;t be removed.</source>
        <translation>No se puede eliminar el paquete.</translation>
    </message>
</context>
<context>
    <name>UpdaterDialog</name>
    <message>
        <source>Checking...</source>
        <translation>Buscando...</translation>
    </message>
    <message>
        <source>Check again</source>
        <translation>Volver a buscar</translation>
    </message>
    <message>
        <source>Hide</source>
        <translation>Ocultar</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Cancelar</translation>
    </message>
    <message>
        <source>There are no release notes.</source>
        <translation>No hay notas de la versión.</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>Actualización</translation>
    </message>
    <message>
        <source>Close the window without the update?</source>
        <translation>¿Cerrar la ventana sin actualizar?</translation>
    </message>
</context>
<context>
    <name>WebOcrProvider</name>
    <message>
        <source>The web service answered something unknown.</source>
        <translation>El servicio web ha dado una respuesta desconocida.</translation>
    </message>
    <message>
        <source>Enter your keys for the web service in the preferences, or install the package tesseract-ocr and choose it there.</source>
        <translation>Introduzca las claves del servicio web en las preferencias, o instale el paquete tesseract-ocr y elíjalo allí.</translation>
    </message>
    <message>
        <source>%1 didn&apos;t answer in time.</source>
        <translation>%1 no ha respondido a tiempo.</translation>
    </message>
    <message>
        <source>%1 refused your keys. Check them in the preferences.</source>
        <translation>%1 ha rechazado las claves. Compruébelas en las preferencias.</translation>
    </message>
    <message>
        <source>%1 answered with the error %2.</source>
        <translation>%1 ha respondido con el error %2.</translation>
    </message>
    <message>
        <source>%1 can&apos;t be reached: %2</source>
        <translation>No se puede acceder a %1: %2</translation>
    </message>
    <message>
        <source>The answer of %1 broke off.</source>
        <translation>La respuesta de %1 se interrumpió.</translation>
    </message>
</context>
<context>
    <name>commanddialog</name>
    <message>
        <source>Add command</source>
        <translation>Añadir comando</translation>
    </message>
    <message>
        <source>Name:</source>
        <translation>Nombre:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>Preajustes</translation>
    </message>
    <message>
        <source>Command:</source>
        <translation>Comando:</translation>
    </message>
    <message>
        <source>Test</source>
        <translation>Probar</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>Excepciones:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>Introduzca los nombres o rutas de los ejecutables separados por comas (p. ej. a.exe, games/*)</translation>
    </message>
    <message>
        <source>Remove</source>
        <translation>Eliminar</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>Aceptar</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Cancelar</translation>
    </message>
</context>
<context>
    <name>customsnipdialog</name>
    <message>
        <source>Custom snip</source>
        <translation>Captura personalizada</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>Arriba a la izquierda:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Tamaño:</translation>
    </message>
    <message>
        <source>Preset</source>
        <translation>Preajuste</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>Retardo:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>Aceptar</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Cancelar</translation>
    </message>
</context>
<context>
    <name>groupmanager</name>
    <message>
        <source>Manage Groups</source>
        <translation>Gestionar grupos</translation>
    </message>
    <message>
        <source>Image groups:</source>
        <translation>Grupos de imágenes:</translation>
    </message>
</context>
<context>
    <name>keybindingdialog</name>
    <message>
        <source>Key Bindings</source>
        <translation>Atajos de teclado</translation>
    </message>
    <message>
        <source>Copy</source>
        <translation>Copiar</translation>
    </message>
</context>
<context>
    <name>newgroup</name>
    <message>
        <source>Create New Group</source>
        <translation>Crear grupo nuevo</translation>
    </message>
    <message>
        <source>Group name:</source>
        <translation>Nombre del grupo:</translation>
    </message>
    <message>
        <source>Activate after creation</source>
        <translation>Activar tras crearlo</translation>
    </message>
</context>
<context>
    <name>optionsdialog</name>
    <message>
        <source>General</source>
        <translation>General</translation>
    </message>
    <message>
        <source>Language:</source>
        <translation>Idioma:</translation>
    </message>
    <message>
        <source>The interface language of Corvella</source>
        <translation>El idioma de la interfaz de Corvella</translation>
    </message>
    <message>
        <source>Run Corvella when the operating system starts.</source>
        <translation>Ejecutar Corvella al iniciar el sistema operativo.</translation>
    </message>
    <message>
        <source>Run on system startup</source>
        <translation>Ejecutar al iniciar el sistema</translation>
    </message>
    <message>
        <source>Run as administrator for startup.</source>
        <translation>Ejecutar como administrador al iniciar.</translation>
    </message>
    <message>
        <source>As administrator</source>
        <translation>Como administrador</translation>
    </message>
    <message>
        <source>So that the global hotkeys are effective when the active window has administrator privileges.</source>
        <translation>Para que los atajos globales funcionen también cuando la ventana activa tenga privilegios de administrador.</translation>
    </message>
    <message>
        <source>Automatically backup the status of the snipping window as well as the image windows, so that they can be recovered the next time you open Corvella.</source>
        <translation>Guardar automáticamente el estado de la captura y de las ventanas de imagen para poder recuperarlas la próxima vez que se abra Corvella.</translation>
    </message>
    <message>
        <source>Auto backup</source>
        <translation>Copia de seguridad automática</translation>
    </message>
    <message>
        <source>Improve the response speed of snipping by automatically reloading dlls periodically.</source>
        <translation>Acelera el inicio de la captura recargando periódicamente las DLL.</translation>
    </message>
    <message>
        <source>Keep responsive</source>
        <translation>Mantener la rapidez de respuesta</translation>
    </message>
    <message>
        <source>Add more commands to the tray menu.</source>
        <translation>Añadir más comandos al menú de la bandeja.</translation>
    </message>
    <message>
        <source>Enhanced tray menu</source>
        <translation>Menú de la bandeja ampliado</translation>
    </message>
    <message>
        <source>If checked, image windows will not be scaled when moving across screens of different DPIs.
It&apos;s also useful for remote desktop connections to keep window arrangement.</source>
        <translation>Si se marca, las ventanas de imagen no se escalan al pasar entre pantallas con distintos PPP.
También es útil en conexiones de escritorio remoto para conservar la disposición de las ventanas.</translation>
    </message>
    <message>
        <source>Disable window scaling on high DPI</source>
        <translation>Desactivar el escalado de ventanas con PPP altos</translation>
    </message>
    <message>
        <source>Log level:</source>
        <translation>Nivel de registro:</translation>
    </message>
    <message>
        <source>Open log file</source>
        <translation>Abrir el archivo de registro</translation>
    </message>
    <message>
        <source>Configuration Storage</source>
        <translation>Ubicación de la configuración</translation>
    </message>
    <message>
        <source>Path:</source>
        <translation>Ruta:</translation>
    </message>
    <message>
        <source>Open containing folder</source>
        <translation>Abrir la carpeta contenedora</translation>
    </message>
    <message>
        <source>Open the config file in your default text editor.</source>
        <translation>Abrir el archivo de configuración en el editor de texto predeterminado.</translation>
    </message>
    <message>
        <source>Open</source>
        <translation>Abrir</translation>
    </message>
    <message>
        <source>Change the location of the config file.</source>
        <translation>Cambiar la ubicación del archivo de configuración.</translation>
    </message>
    <message>
        <source>Change</source>
        <translation>Cambiar</translation>
    </message>
    <message>
        <source>Hover over an option to see its detailed explanation.</source>
        <translation>Al situar el puntero sobre una opción se muestra su explicación detallada.</translation>
    </message>
    <message>
        <source>Restore all settings on this page to their default states.</source>
        <translation>Restaurar los valores predeterminados de todos los ajustes de esta página.</translation>
    </message>
    <message>
        <source>Restore Defaults</source>
        <translation>Restaurar valores predeterminados</translation>
    </message>
    <message>
        <source>Interface</source>
        <translation>Interfaz</translation>
    </message>
    <message>
        <source>Interface font:</source>
        <translation>Tipo de letra de la interfaz:</translation>
    </message>
    <message>
        <source>Theme color:</source>
        <translation>Color de énfasis:</translation>
    </message>
    <message>
        <source>Tray icon:</source>
        <translation>Icono de la bandeja:</translation>
    </message>
    <message>
        <source>Use default tray icon.</source>
        <translation>Usar el icono de la bandeja predeterminado.</translation>
    </message>
    <message>
        <source>Auto</source>
        <translation>Auto</translation>
    </message>
    <message>
        <source>Use tray icon with custom color.</source>
        <translation>Usar un icono de la bandeja con color personalizado.</translation>
    </message>
    <message>
        <source>Set the color for the tray icon.</source>
        <translation>Establecer el color del icono de la bandeja.</translation>
    </message>
    <message>
        <source>Custom</source>
        <translation>Personalizado</translation>
    </message>
    <message>
        <source>Follow system theme</source>
        <translation>Seguir el tema del sistema</translation>
    </message>
    <message>
        <source>The theme color of Corvella</source>
        <translation>El color de énfasis de Corvella</translation>
    </message>
    <message>
        <source>Magnifier</source>
        <translation>Lupa</translation>
    </message>
    <message>
        <source>Show up automatically for:</source>
        <translation>Mostrar automáticamente para:</translation>
    </message>
    <message>
        <source>Normal snip</source>
        <translation>Captura normal</translation>
    </message>
    <message>
        <source>Super snip</source>
        <translation>Captura directa</translation>
    </message>
    <message>
        <source>Color values:</source>
        <translation>Valores de color:</translation>
    </message>
    <message>
        <source>No &apos;#&apos;</source>
        <translation>Sin «#»</translation>
    </message>
    <message>
        <source>Show HEX values in uppercase</source>
        <translation>Mostrar los valores HEX en mayúsculas</translation>
    </message>
    <message>
        <source>Color space:</source>
        <translation>Espacio de color:</translation>
    </message>
    <message>
        <source>Show:</source>
        <translation>Mostrar:</translation>
    </message>
    <message>
        <source>Grid lines</source>
        <translation>Líneas de la cuadrícula</translation>
    </message>
    <message>
        <source>Screen coordinate</source>
        <translation>Coordenadas de la pantalla</translation>
    </message>
    <message>
        <source>Usage tips</source>
        <translation>Consejos de uso</translation>
    </message>
    <message>
        <source>Magnification level:</source>
        <translation>Nivel de ampliación:</translation>
    </message>
    <message>
        <source>Toolbar</source>
        <translation>Barra de herramientas</translation>
    </message>
    <message>
        <source>Use separate colors for different shapes</source>
        <translation>Usar colores distintos para cada forma</translation>
    </message>
    <message>
        <source>Enable selecting any types of drawn annotations on hovering.
If unchecked, only the active type of annotations can be selected on hovering.</source>
        <translation>Permite seleccionar cualquier tipo de anotación al pasar el puntero.
Si no se marca, solo se puede seleccionar así el tipo de anotación activo.</translation>
    </message>
    <message>
        <source>Free select</source>
        <translation>Selección libre</translation>
    </message>
    <message>
        <source>Disable reedition for Eraser</source>
        <translation>Desactivar la edición posterior de la goma</translation>
    </message>
    <message>
        <source>Show &quot;Share&quot; button</source>
        <translation>Mostrar el botón «Compartir»</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.
Corvella must not be run as elevated in order to show the &quot;Share&quot; button.</source>
        <translation>El cambio se aplica al reiniciar Corvella.
El botón «Compartir» solo aparece si Corvella se ejecuta sin privilegios elevados.</translation>
    </message>
    <message>
        <source>Number of pen sizes:</source>
        <translation>Número de grosores de trazo:</translation>
    </message>
    <message>
        <source>Restart Corvella for the change to take effect.</source>
        <translation>El cambio se aplica al reiniciar Corvella.</translation>
    </message>
    <message>
        <source>Palette</source>
        <translation>Paleta</translation>
    </message>
    <message>
        <source>Number of colors:</source>
        <translation>Número de colores:</translation>
    </message>
    <message>
        <source>Click or drag the color buttons to customize the palette.</source>
        <translation>Haga clic en los botones de color o arrástrelos para personalizar la paleta.</translation>
    </message>
    <message>
        <source>Apply to</source>
        <translation>Aplicar a</translation>
    </message>
    <message>
        <source>Import from clipboard</source>
        <translation>Importar del portapapeles</translation>
    </message>
    <message>
        <source>Export to clipboard</source>
        <translation>Exportar al portapapeles</translation>
    </message>
    <message>
        <source>Snip</source>
        <translation>Capturar</translation>
    </message>
    <message>
        <source>Display</source>
        <translation>Visualización</translation>
    </message>
    <message>
        <source>Border width:</source>
        <translation>Grosor del borde:</translation>
    </message>
    <message>
        <source>Set the width of the border around the snipping area.</source>
        <translation>Establecer el grosor del borde alrededor del área de captura.</translation>
    </message>
    <message>
        <source>px</source>
        <translation>px</translation>
    </message>
    <message>
        <source>Mask color:</source>
        <translation>Color de la máscara:</translation>
    </message>
    <message>
        <source>The mask color of snipping</source>
        <translation>El color de la máscara durante la captura</translation>
    </message>
    <message>
        <source>Show anchors around the snipping area.</source>
        <translation>Mostrar tiradores alrededor del área de captura.</translation>
    </message>
    <message>
        <source>Show anchors</source>
        <translation>Mostrar tiradores</translation>
    </message>
    <message>
        <source>Anchors&apos; border color:</source>
        <translation>Color del borde de los tiradores:</translation>
    </message>
    <message>
        <source>In the magnifier, show:</source>
        <translation>Mostrar en la lupa:</translation>
    </message>
    <message>
        <source>Show the mask in the magnifier.</source>
        <translation>Mostrar la máscara en la lupa.</translation>
    </message>
    <message>
        <source>mask</source>
        <translation>máscara</translation>
    </message>
    <message>
        <source>Show the border of the snipping area in the magnifier.</source>
        <translation>Mostrar el borde del área de captura en la lupa.</translation>
    </message>
    <message>
        <source>border</source>
        <translation>borde</translation>
    </message>
    <message>
        <source>Show the anchors in the magnifier.</source>
        <translation>Mostrar los tiradores en la lupa.</translation>
    </message>
    <message>
        <source>anchors</source>
        <translation>tiradores</translation>
    </message>
    <message>
        <source>Automatically show the fullscreen cross lines every time you start snipping.</source>
        <translation>Mostrar automáticamente las líneas en cruz a pantalla completa al empezar cada captura.</translation>
    </message>
    <message>
        <source>Show fullscreen cross lines</source>
        <translation>Mostrar líneas en cruz a pantalla completa</translation>
    </message>
    <message>
        <source>Never show auxiliary lines</source>
        <translation>No mostrar nunca las líneas guía</translation>
    </message>
    <message>
        <source>Show key binding tips</source>
        <translation>Mostrar consejos sobre los atajos de teclado</translation>
    </message>
    <message>
        <source>Behavior</source>
        <translation>Comportamiento</translation>
    </message>
    <message>
        <source>Auto detect the regions of windows when snipping.</source>
        <translation>Detectar automáticamente las áreas de las ventanas durante la captura.</translation>
    </message>
    <message>
        <source>Auto detect windows</source>
        <translation>Detectar ventanas automáticamente</translation>
    </message>
    <message>
        <source>Hide the 1x1 region indicator before you decide the snipping region.</source>
        <translation>Ocultar el indicador 1 × 1 hasta que se elija el área de captura.</translation>
    </message>
    <message>
        <source>Hide 1x1</source>
        <translation>Ocultar 1 × 1</translation>
    </message>
    <message>
        <source>Auto detect the regions of UI elements (like buttons and menus) when snipping.</source>
        <translation>Detectar automáticamente las áreas de los elementos de la interfaz (como botones y menús) durante la captura.</translation>
    </message>
    <message>
        <source>Auto detect UI elements</source>
        <translation>Detectar elementos de la interfaz automáticamente</translation>
    </message>
    <message>
        <source>You can also temporarily toggle it by pressing the Tab key when snipping.</source>
        <translation>También se puede alternar temporalmente con la tecla Tab durante la captura.</translation>
    </message>
    <message>
        <source>Capture the cursor by default.</source>
        <translation>Capturar el puntero de forma predeterminada.</translation>
    </message>
    <message>
        <source>Capture the cursor</source>
        <translation>Capturar el puntero</translation>
    </message>
    <message>
        <source>You can also show/hide the captured cursor via the ` or ! key when snipping.</source>
        <translation>También se puede mostrar u ocultar el puntero capturado con la tecla ` o ! durante la captura.</translation>
    </message>
    <message>
        <source>Disable completely</source>
        <translation>Desactivar por completo</translation>
    </message>
    <message>
        <source>Check this if you never need cursor capture.
You will gain better response time on entering snipping.</source>
        <translation>Marque esta opción si nunca necesita capturar el puntero.
La captura empezará más rápido.</translation>
    </message>
    <message>
        <source>Adjust colors for screenshots taken on HDR monitors</source>
        <translation>Ajustar los colores de las capturas de pantalla hechas en monitores HDR</translation>
    </message>
    <message>
        <source>Quit snipping if any window of other programs is activated.</source>
        <translation>Salir de la captura si se activa una ventana de otro programa.</translation>
    </message>
    <message>
        <source>Quit snipping if any other window is activated</source>
        <translation>Salir de la captura si se activa otra ventana</translation>
    </message>
    <message>
        <source>Disable masking when File Dialog is shown</source>
        <translation>Desactivar la máscara cuando se muestre el diálogo de archivos</translation>
    </message>
    <message>
        <source>Default annotation:</source>
        <translation>Herramienta predeterminada:</translation>
    </message>
    <message>
        <source>Max number of history areas:</source>
        <translation>Número máx. de áreas en el historial:</translation>
    </message>
    <message>
        <source>Loop</source>
        <translation>En bucle</translation>
    </message>
    <message>
        <source>Max number of history records:</source>
        <translation>Número máx. de capturas en el historial:</translation>
    </message>
    <message>
        <source>Set the max number of history records for snipping, which are stored in history/snip.</source>
        <translation>Establecer el número máximo de capturas del historial, que se guardan en history/snip.</translation>
    </message>
    <message>
        <source>Include unsaved screenshots</source>
        <translation>Incluir las no guardadas</translation>
    </message>
    <message>
        <source>Sound Effect</source>
        <translation>Efecto de sonido</translation>
    </message>
    <message>
        <source>Sound file:</source>
        <translation>Archivo de sonido:</translation>
    </message>
    <message>
        <source>Play</source>
        <translation>Reproducir</translation>
    </message>
    <message>
        <source>When:</source>
        <translation>Cuándo:</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved to clipboard.</source>
        <translation>Reproducir un sonido cuando se copia una captura de pantalla al portapapeles.</translation>
    </message>
    <message>
        <source>Copy to clipboard</source>
        <translation>Copiar al portapapeles</translation>
    </message>
    <message>
        <source>Play a sound effect if a screenshot is saved via Quick Save.</source>
        <translation>Reproducir un sonido cuando se guarda una captura de pantalla con el guardado rápido.</translation>
    </message>
    <message>
        <source>Quick Save</source>
        <translation>Guardado rápido</translation>
    </message>
    <message>
        <source>Pick a sound file (.wav).</source>
        <translation>Elegir un archivo de sonido (.wav).</translation>
    </message>
    <message>
        <source>Keys</source>
        <translation>Teclas</translation>
    </message>
    <message>
        <source>Disable mouse scrolling</source>
        <translation>Desactivar la rueda del ratón</translation>
    </message>
    <message>
        <source>Ask for confirmation when Esc is pressed</source>
        <translation>Pedir confirmación al pulsar Esc</translation>
    </message>
    <message>
        <source>Ignore simulated &quot;Copy&quot; commands from other programs</source>
        <translation>Ignorar los comandos «Copiar» simulados por otros programas</translation>
    </message>
    <message>
        <source>Ignore Win key:</source>
        <translation>Ignorar la tecla Windows:</translation>
    </message>
    <message>
        <source>Ignore the left Windows key when snipping.</source>
        <translation>Ignorar la tecla Windows izquierda durante la captura.</translation>
    </message>
    <message>
        <source>Left</source>
        <translation>Izquierda</translation>
    </message>
    <message>
        <source>Ignore the right Windows key when snipping.</source>
        <translation>Ignorar la tecla Windows derecha durante la captura.</translation>
    </message>
    <message>
        <source>Right</source>
        <translation>Derecha</translation>
    </message>
    <message>
        <source>Actions</source>
        <translation>Acciones</translation>
    </message>
    <message>
        <source>Double-click:</source>
        <translation>Doble clic:</translation>
    </message>
    <message>
        <source>Which action to perform for double-click when snipping.</source>
        <translation>Acción que se realiza al hacer doble clic durante la captura.</translation>
    </message>
    <message>
        <source>then</source>
        <translation>y después</translation>
    </message>
    <message>
        <source>quit snipping</source>
        <translation>salir de la captura</translation>
    </message>
    <message>
        <source>Middle-click:</source>
        <translation>Clic central:</translation>
    </message>
    <message>
        <source>Which action to perform for middle-click when snipping.</source>
        <translation>Acción que se realiza al hacer clic con el botón central durante la captura.</translation>
    </message>
    <message>
        <source>&apos;Enter&apos; key:</source>
        <translation>Tecla Intro:</translation>
    </message>
    <message>
        <source>Which action to perform for pressing &apos;Enter&apos; when snipping.</source>
        <translation>Acción que se realiza al pulsar Intro durante la captura.</translation>
    </message>
    <message>
        <source>Paste</source>
        <translation>Pegar</translation>
    </message>
    <message>
        <source>Let new image windows have shadows.
You can also find this option in the context menu of individual image window.</source>
        <translation>Las nuevas ventanas de imagen tienen sombra.
Esta opción también está en el menú contextual de cada ventana de imagen.</translation>
    </message>
    <message>
        <source>Window shadow</source>
        <translation>Sombra de las ventanas</translation>
    </message>
    <message>
        <source>Set the color of the window shadow.</source>
        <translation>Establecer el color de la sombra de las ventanas.</translation>
    </message>
    <message>
        <source>Enable hotkeys on the context menu of image windows.</source>
        <translation>Activar las teclas en el menú contextual de las ventanas de imagen.</translation>
    </message>
    <message>
        <source>Mnemonics on the context menu</source>
        <translation>Teclas de acceso en el menú contextual</translation>
    </message>
    <message>
        <source>Default background mode:</source>
        <translation>Fondo predeterminado:</translation>
    </message>
    <message>
        <source>Default opacity:</source>
        <translation>Opacidad predeterminada:</translation>
    </message>
    <message>
        <source>Set the default opacity for new image windows.
Range: 10 - 100</source>
        <translation>Establecer la opacidad predeterminada de las nuevas ventanas de imagen.
Intervalo: 10 - 100</translation>
    </message>
    <message>
        <source>Max window size:</source>
        <translation>Tamaño máx. de las ventanas:</translation>
    </message>
    <message>
        <source>Fast thumbnail size:</source>
        <translation>Tamaño de la miniatura rápida:</translation>
    </message>
    <message>
        <source>If the source is a screenshot, show it where you snipped.
If disabled, it would always be shown at the center of the primary screen.</source>
        <translation>Mostrar una captura de pantalla donde se hizo.
Si se desactiva, aparece siempre en el centro de la pantalla principal.</translation>
    </message>
    <message>
        <source>Use snipping position</source>
        <translation>Usar la posición de la captura</translation>
    </message>
    <message>
        <source>If not checked, zoom to the top-left corner.</source>
        <translation>Si no se marca, el zoom se hace hacia la esquina superior izquierda.</translation>
    </message>
    <message>
        <source>Zoom at mouse position</source>
        <translation>Hacer zoom en la posición del ratón</translation>
    </message>
    <message>
        <source>This may cause flickers.</source>
        <translation>Esto puede causar parpadeos.</translation>
    </message>
    <message>
        <source>Let new images use smooth scaling when zooming.
You can also find this option in the context menu of individual image window.</source>
        <translation>Escalar suavemente las imágenes nuevas al hacer zoom.
Esta opción también está en el menú contextual de cada ventana de imagen.</translation>
    </message>
    <message>
        <source>Smooth scaling</source>
        <translation>Escalado suave</translation>
    </message>
    <message>
        <source>Pin on all virtual desktops</source>
        <translation>Fijar en todos los escritorios virtuales</translation>
    </message>
    <message>
        <source>Let the &apos;reset&apos; operation work on thumbnail too.</source>
        <translation>Aplicar el restablecimiento también a las miniaturas.</translation>
    </message>
    <message>
        <source>Reset on thumbnail</source>
        <translation>Restablecer también las miniaturas</translation>
    </message>
    <message>
        <source>Let the image window be translucent if its border is flashing.</source>
        <translation>Hacer translúcida la ventana de imagen mientras su borde parpadea.</translation>
    </message>
    <message>
        <source>Translucent when flashing</source>
        <translation>Translúcida al parpadear</translation>
    </message>
    <message>
        <source>Flash the image windows after you have switched to another image group.</source>
        <translation>Hacer parpadear las ventanas de imagen tras cambiar a otro grupo de imágenes.</translation>
    </message>
    <message>
        <source>Flash after switching to another group</source>
        <translation>Parpadear tras cambiar a otro grupo</translation>
    </message>
    <message>
        <source>When you paste, automatically hide all image windows, if any image window is currently flashing.</source>
        <translation>Al pegar, ocultar automáticamente todas las ventanas de imagen si alguna está parpadeando.</translation>
    </message>
    <message>
        <source>Hide all images if you paste when any image is flashing</source>
        <translation>Ocultar todas las imágenes si se pega mientras alguna parpadea</translation>
    </message>
    <message>
        <source>If not checked, the original window will be automatically hidden for drag-and-drop.</source>
        <translation>Si no se marca, la ventana original se oculta automáticamente al arrastrar y soltar.</translation>
    </message>
    <message>
        <source>Preserve the original window for drag-and-drop</source>
        <translation>Conservar la ventana original al arrastrar y soltar</translation>
    </message>
    <message>
        <source>Hide all image windows when File Dialog is shown</source>
        <translation>Ocultar todas las ventanas de imagen cuando se muestre el diálogo de archivos</translation>
    </message>
    <message>
        <source>Ask for confirmation on closing multiple images</source>
        <translation>Pedir confirmación al cerrar varias imágenes</translation>
    </message>
    <message>
        <source>Ask for confirmation on destroying multiple images</source>
        <translation>Pedir confirmación al descartar varias imágenes</translation>
    </message>
    <message>
        <source>When a new image is pasted:</source>
        <translation>Al pegar una imagen nueva:</translation>
    </message>
    <message>
        <source>Let the border of a new image window flash.</source>
        <translation>Hacer parpadear el borde de una nueva ventana de imagen.</translation>
    </message>
    <message>
        <source>Flash</source>
        <translation>Parpadear</translation>
    </message>
    <message>
        <source>Let the new image window gain keyboard focus.</source>
        <translation>Dar el foco del teclado a la nueva ventana de imagen.</translation>
    </message>
    <message>
        <source>Activate</source>
        <translation>Activar</translation>
    </message>
    <message>
        <source>Max recoverable closed images:</source>
        <translation>Número máx. de imágenes cerradas recuperables:</translation>
    </message>
    <message>
        <source>A closed image window can be recovered by another pasting if the number of closed images does not reach the limit.
When the limit is reached, the oldest one will be destroyed.</source>
        <translation>Una ventana de imagen cerrada se puede recuperar volviendo a pegar, siempre que el número de imágenes cerradas no alcance el límite.
Al alcanzarlo, se descarta la más antigua.</translation>
    </message>
    <message>
        <source>Conversion</source>
        <translation>Conversión</translation>
    </message>
    <message>
        <source>Text to Image</source>
        <translation>Texto a imagen</translation>
    </message>
    <message>
        <source>Always treat text as plain text when converting text to image.</source>
        <translation>Tratar siempre el texto como texto sin formato al convertirlo en imagen.</translation>
    </message>
    <message>
        <source>Always ignore HTML formats</source>
        <translation>Ignorar siempre el formato HTML</translation>
    </message>
    <message>
        <source>If you copy an image file, the first paste will show the image, the second paste will show the file path.
If you copy a non-image file, a paste will immediately show the file path.
If this option is checked, the above features will be disabled.</source>
        <translation>Si se copia un archivo de imagen, la primera vez que se pega aparece la imagen y la segunda, la ruta del archivo.
Si se copia otro tipo de archivo, aparece directamente su ruta.
Si se marca esta opción, estas funciones se desactivan.</translation>
    </message>
    <message>
        <source>Never paste file paths</source>
        <translation>No pegar nunca rutas de archivos</translation>
    </message>
    <message>
        <source>Page margin:</source>
        <translation>Margen de la página:</translation>
    </message>
    <message>
        <source>The blank space around the text</source>
        <translation>El espacio en blanco alrededor del texto</translation>
    </message>
    <message>
        <source>Max width:</source>
        <translation>Ancho máx.:</translation>
    </message>
    <message>
        <source>The max width of the image converted from text</source>
        <translation>El ancho máximo de la imagen creada a partir del texto</translation>
    </message>
    <message>
        <source>Font:</source>
        <translation>Tipo de letra:</translation>
    </message>
    <message>
        <source>The font used for plain text conversion</source>
        <translation>El tipo de letra para convertir texto sin formato</translation>
    </message>
    <message>
        <source>Colors:</source>
        <translation>Colores:</translation>
    </message>
    <message>
        <source>The background color used for plain text conversion</source>
        <translation>El color de fondo para convertir texto sin formato</translation>
    </message>
    <message>
        <source>Background</source>
        <translation>Fondo</translation>
    </message>
    <message>
        <source>The text color used for plain text conversion</source>
        <translation>El color del texto para convertir texto sin formato</translation>
    </message>
    <message>
        <source>Text</source>
        <translation>Texto</translation>
    </message>
    <message>
        <source>Text-to-image conversion preview</source>
        <translation>Vista previa de la conversión de texto a imagen</translation>
    </message>
    <message>
        <source>Output</source>
        <translation>Salida</translation>
    </message>
    <message>
        <source>File</source>
        <translation>Archivo</translation>
    </message>
    <message>
        <source>Image quality:</source>
        <translation>Calidad de imagen:</translation>
    </message>
    <message>
        <source>Set the default output image quality.</source>
        <translation>Establecer la calidad predeterminada de las imágenes de salida.</translation>
    </message>
    <message>
        <source>Range: 0 to 100 or -1.
Specify 0 to obtain small compressed files, 100 for large uncompressed files.
Specify -1 to let Corvella decide for you.</source>
        <translation>Intervalo: de 0 a 100 o -1.
Con 0 se obtienen archivos pequeños comprimidos; con 100, archivos grandes sin comprimir.
Con -1 decide Corvella.</translation>
    </message>
    <message>
        <source>Manual Save</source>
        <translation>Guardado manual</translation>
    </message>
    <message>
        <source>File name:</source>
        <translation>Nombre del archivo:</translation>
    </message>
    <message>
        <source>Preview:</source>
        <translation>Vista previa:</translation>
    </message>
    <message>
        <source>Remember last used image extension</source>
        <translation>Recordar la última extensión de imagen usada</translation>
    </message>
    <message>
        <source>Show notification</source>
        <translation>Mostrar notificación</translation>
    </message>
    <message>
        <source>Browse the quick save folder.</source>
        <translation>Abrir la carpeta del guardado rápido.</translation>
    </message>
    <message>
        <source>Open Folder</source>
        <translation>Abrir carpeta</translation>
    </message>
    <message>
        <source>Change the quick save folder.</source>
        <translation>Cambiar la carpeta del guardado rápido.</translation>
    </message>
    <message>
        <source>Change Folder</source>
        <translation>Cambiar carpeta</translation>
    </message>
    <message>
        <source>Auto Save</source>
        <translation>Guardado automático</translation>
    </message>
    <message>
        <source>Automatically save every screenshot will be saved to this folder.</source>
        <translation>Todas las capturas de pantalla se guardan automáticamente en esta carpeta.</translation>
    </message>
    <message>
        <source>Browse the auto save folder.</source>
        <translation>Abrir la carpeta del guardado automático.</translation>
    </message>
    <message>
        <source>Change the auto save folder.</source>
        <translation>Cambiar la carpeta del guardado automático.</translation>
    </message>
    <message>
        <source>Naming Rules</source>
        <translation>Reglas de nombres</translation>
    </message>
    <message>
        <source>Clipboard</source>
        <translation>Portapapeles</translation>
    </message>
    <message>
        <source>Copy as Windows Bitmap:</source>
        <translation>Copiar como mapa de bits de Windows:</translation>
    </message>
    <message>
        <source>Let the image be copied as Windows Bitmap, so that you
can then paste it into some special applications.
However, in the meantime, the alpha channel of the image is lost.</source>
        <translation>La imagen se copia como mapa de bits de Windows para
poder pegarla en ciertas aplicaciones.
Sin embargo, se pierde el canal alfa de la imagen.</translation>
    </message>
    <message>
        <source>Screenshot</source>
        <translation>Captura de pantalla</translation>
    </message>
    <message>
        <source>Image windows</source>
        <translation>Ventanas de imagen</translation>
    </message>
    <message>
        <source>Copy image as file:</source>
        <translation>Copiar la imagen como archivo:</translation>
    </message>
    <message>
        <source>Always</source>
        <translation>Siempre</translation>
    </message>
    <message>
        <source>Disable</source>
        <translation>Desactivar</translation>
    </message>
    <message>
        <source>Text Recognition</source>
        <translation>Reconocimiento de texto</translation>
    </message>
    <message>
        <source>Play sound on completion</source>
        <translation>Reproducir un sonido al terminar</translation>
    </message>
    <message>
        <source>OCR engine:</source>
        <translation>Motor de OCR:</translation>
    </message>
    <message>
        <source>Preferred language:</source>
        <translation>Idioma preferido:</translation>
    </message>
    <message>
        <source>* Requires Windows 10 version 1903 or higher</source>
        <translation>* Requiere Windows 10 versión 1903 o posterior</translation>
    </message>
    <message>
        <source>* Requires macOS 12  (Monterey) or later</source>
        <translation>* Requiere macOS 12 (Monterey) o posterior</translation>
    </message>
    <message>
        <source>API:</source>
        <translation>API:</translation>
    </message>
    <message>
        <source>API key:</source>
        <translation>Clave de API:</translation>
    </message>
    <message>
        <source>Secret key:</source>
        <translation>Clave secreta:</translation>
    </message>
    <message>
        <source>Secret id:</source>
        <translation>ID secreto:</translation>
    </message>
    <message>
        <source>Engine:</source>
        <translation>Motor:</translation>
    </message>
    <message>
        <source>Executable:</source>
        <translation>Ejecutable:</translation>
    </message>
    <message>
        <source>Options:</source>
        <translation>Opciones:</translation>
    </message>
    <message>
        <source>* Requires installation of &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</source>
        <translation>* Requiere la instalación de &lt;a href=&quot;https://tesseract-ocr.github.io&quot;&gt;Tesseract-OCR&lt;/a&gt;</translation>
    </message>
    <message>
        <source>Control</source>
        <translation>Control</translation>
    </message>
    <message>
        <source>Global Hotkeys</source>
        <translation>Atajos globales</translation>
    </message>
    <message>
        <source>Add custom hotkey</source>
        <translation>Añadir atajo personalizado</translation>
    </message>
    <message>
        <source>Add new command</source>
        <translation>Añadir comando nuevo</translation>
    </message>
    <message>
        <source>Super Snip</source>
        <translation>Captura directa</translation>
    </message>
    <message>
        <source>In-App Shortcuts</source>
        <translation>Atajos de la aplicación</translation>
    </message>
    <message>
        <source>Key Bindings</source>
        <translation>Atajos de teclado</translation>
    </message>
    <message>
        <source>Mouse</source>
        <translation>Ratón</translation>
    </message>
    <message>
        <source>Image Operations</source>
        <translation>Operaciones con imágenes</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>Zoom:</translation>
    </message>
    <message>
        <source>or</source>
        <translation>o</translation>
    </message>
    <message>
        <source>Adjust opacity:</source>
        <translation>Ajustar la opacidad:</translation>
    </message>
    <message>
        <source>Close image:</source>
        <translation>Cerrar la imagen:</translation>
    </message>
    <message>
        <source>Reset image:</source>
        <translation>Restablecer la imagen:</translation>
    </message>
    <message>
        <source>Fast thumbnail:</source>
        <translation>Miniatura rápida:</translation>
    </message>
    <message>
        <source>Copy text:</source>
        <translation>Copiar texto:</translation>
    </message>
    <message>
        <source>Selection thumbnail:</source>
        <translation>Miniatura de la selección:</translation>
    </message>
    <message>
        <source>* If conflicted, the upper operation will be matched</source>
        <translation>* En caso de conflicto, se aplica la operación de más arriba</translation>
    </message>
    <message>
        <source>Tray Icon</source>
        <translation>Icono de la bandeja</translation>
    </message>
    <message>
        <source>Left click:</source>
        <translation>Clic izquierdo:</translation>
    </message>
    <message>
        <source>Presets</source>
        <translation>Preajustes</translation>
    </message>
    <message>
        <source>Middle click:</source>
        <translation>Clic central:</translation>
    </message>
    <message>
        <source>Right click:</source>
        <translation>Clic derecho:</translation>
    </message>
    <message>
        <source>Hot Corner</source>
        <translation>Esquinas activas</translation>
    </message>
    <message>
        <source>Enable</source>
        <translation>Activar</translation>
    </message>
    <message>
        <source>Corner size:</source>
        <translation>Tamaño de las esquinas:</translation>
    </message>
    <message>
        <source>Trigger delay:</source>
        <translation>Retardo de activación:</translation>
    </message>
    <message>
        <source>ms</source>
        <translation>ms</translation>
    </message>
    <message>
        <source>Check interval:</source>
        <translation>Intervalo de comprobación:</translation>
    </message>
    <message>
        <source>Ignored list:</source>
        <translation>Excepciones:</translation>
    </message>
    <message>
        <source>Enter executable names/paths separated by commas (e.g. a.exe, games/*)</source>
        <translation>Introduzca los nombres o rutas de los ejecutables separados por comas (p. ej. a.exe, games/*)</translation>
    </message>
    <message>
        <source>Function</source>
        <translation>Función</translation>
    </message>
    <message>
        <source>Top left:</source>
        <translation>Arriba a la izquierda:</translation>
    </message>
    <message>
        <source>Top right:</source>
        <translation>Arriba a la derecha:</translation>
    </message>
    <message>
        <source>Bottom left:</source>
        <translation>Abajo a la izquierda:</translation>
    </message>
    <message>
        <source>Bottom right:</source>
        <translation>Abajo a la derecha:</translation>
    </message>
    <message>
        <source>Update</source>
        <translation>Actualización</translation>
    </message>
    <message>
        <source>Be the first to test new features of Corvella!</source>
        <translation>¡Pruebe las nuevas funciones de Corvella antes que nadie!</translation>
    </message>
    <message>
        <source>Include beta builds</source>
        <translation>Incluir versiones beta</translation>
    </message>
    <message>
        <source>Beta versions may contain more bugs.
Please report to the developer if you find any.</source>
        <translation>Las versiones beta pueden contener más errores.
Si encuentra alguno, informe al desarrollador.</translation>
    </message>
    <message>
        <source>Check for updates on startup</source>
        <translation>Buscar actualizaciones al iniciar</translation>
    </message>
    <message>
        <source>Delay:</source>
        <translation>Retardo:</translation>
    </message>
    <message>
        <source>s</source>
        <translation>s</translation>
    </message>
    <message>
        <source>Every</source>
        <translation>Cada</translation>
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
        <translation>Tipo de proxy:</translation>
    </message>
    <message>
        <source>Server:</source>
        <translation>Servidor:</translation>
    </message>
    <message>
        <source>Proxy server requires password</source>
        <translation>El servidor proxy requiere contraseña</translation>
    </message>
    <message>
        <source>Username:</source>
        <translation>Nombre de usuario:</translation>
    </message>
    <message>
        <source>Password:</source>
        <translation>Contraseña:</translation>
    </message>
    <message>
        <source>Check for updates</source>
        <translation>Buscar actualizaciones</translation>
    </message>
    <message>
        <source>About</source>
        <translation>Acerca de</translation>
    </message>
    <message>
        <source>Version</source>
        <translation>Versión</translation>
    </message>
    <message>
        <source>Open source software used in Corvella</source>
        <translation>Software de código abierto utilizado en Corvella</translation>
    </message>
    <message>
        <source>Licenses</source>
        <translation>Licencias</translation>
    </message>
    <message>
        <source>Rate</source>
        <translation>Valorar</translation>
    </message>
    <message>
        <source>Contact:</source>
        <translation>Contacto:</translation>
    </message>
</context>
<context>
    <name>outputoptionswidget</name>
    <message>
        <source>Output Options:</source>
        <translation>Opciones de salida:</translation>
    </message>
    <message>
        <source>Shadow:</source>
        <translation>Sombra:</translation>
    </message>
    <message>
        <source>Border:</source>
        <translation>Borde:</translation>
    </message>
</context>
<context>
    <name>paintbar0</name>
    <message>
        <source>Undo (Ctrl+Z)</source>
        <translation>Deshacer (Ctrl+Z)</translation>
    </message>
    <message>
        <source>Quit snipping (Esc)</source>
        <translation>Salir de la captura (Esc)</translation>
    </message>
    <message>
        <source>Share</source>
        <translation>Compartir</translation>
    </message>
    <message>
        <source>Pin to screen (Ctrl+T)</source>
        <translation>Fijar en la pantalla (Ctrl+T)</translation>
    </message>
    <message>
        <source>Save to file (Ctrl+S)</source>
        <translation>Guardar como archivo (Ctrl+S)</translation>
    </message>
    <message>
        <source>Copy to clipboard (Ctrl+C)</source>
        <translation>Copiar al portapapeles (Ctrl+C)</translation>
    </message>
    <message>
        <source>Finish edit (Esc)</source>
        <translation>Terminar la edición (Esc)</translation>
    </message>
</context>
<context>
    <name>paintbar1</name>
    <message>
        <source>Filled ellipse</source>
        <translation>Elipse rellena</translation>
    </message>
    <message>
        <source>Fill with stroke</source>
        <translation>Relleno con borde</translation>
    </message>
    <message>
        <source>Font family</source>
        <translation>Tipo de letra</translation>
    </message>
    <message>
        <source>Font scale</source>
        <translation>Escala de la letra</translation>
    </message>
    <message>
        <source>Line start</source>
        <translation>Inicio de la línea</translation>
    </message>
    <message>
        <source>Pen style</source>
        <translation>Estilo del trazo</translation>
    </message>
    <message>
        <source>Line end</source>
        <translation>Final de la línea</translation>
    </message>
</context>
<context>
    <name>textinputdialog</name>
    <message>
        <source>OK</source>
        <translation>Aceptar</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Cancelar</translation>
    </message>
</context>
<context>
    <name>tipsdialog</name>
    <message>
        <source>Tips:</source>
        <translation>Consejos:</translation>
    </message>
</context>
<context>
    <name>updatedialog</name>
    <message>
        <source>Your version:</source>
        <translation>Versión instalada:</translation>
    </message>
    <message>
        <source>Last check:</source>
        <translation>Última comprobación:</translation>
    </message>
    <message>
        <source>Latest version:</source>
        <translation>Última versión:</translation>
    </message>
    <message>
        <source>Loading release notes...</source>
        <translation>Cargando las notas de la versión...</translation>
    </message>
    <message>
        <source>Download and install updates</source>
        <translation>Descargar e instalar actualizaciones</translation>
    </message>
</context>
<context>
    <name>zoominputdialog</name>
    <message>
        <source>Zoom Image</source>
        <translation>Zoom de la imagen</translation>
    </message>
    <message>
        <source>Zoom:</source>
        <translation>Zoom:</translation>
    </message>
    <message>
        <source>Size:</source>
        <translation>Tamaño:</translation>
    </message>
    <message>
        <source>OK</source>
        <translation>Aceptar</translation>
    </message>
    <message>
        <source>Cancel</source>
        <translation>Cancelar</translation>
    </message>
</context>
</TS>
