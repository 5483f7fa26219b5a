<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="wavy_waters" tilewidth="16" tileheight="16" tilecount="500" columns="20">
 <image source="../../made/tiles/wavy_waters.png" width="320" height="400"/>
</tileset>
